/*
 * Checks which style each bar is told, and in what order, on a faked phone whose platform and
 * Android version a test can set. Every test makes a new controller, because one keeps the Android
 * version once it has read it and remembers what was last shown.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import { createSystemBarStyleController } from './systemBarStyle'

const phone = vi.hoisted(() => ({
  platform: 'android',
  sdkVersion: 35,
  setStyle: vi.fn<(options: { bar: string; style: string }) => Promise<void>>(),
}))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => phone.platform !== 'web',
  devicePlatform: () => phone.platform,
  nativePlugin: () => ({ getInfo: async () => ({ sdkVersion: phone.sdkVersion }) }),
}))
// The rest of the module stays real, since the controller takes the names of bars and styles from
// it.
vi.mock('@capacitor/core', async original => ({
  ...(await original<object>()),
  SystemBars: { setStyle: phone.setStyle },
}))

beforeEach(() => {
  Object.assign(phone, { platform: 'android', sdkVersion: 35 })
  phone.setStyle.mockReset().mockResolvedValue()
})

/**
 * Without a version the user agent is empty and the parsed number is NaN. NaN < 140 is false, so
 * the controller goes on as with a new web view.
 */
const userAgent = (version: number | null) =>
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(version ? `Mozilla/5.0 Chrome/${version}.0.1` : '')
const told = () => phone.setStyle.mock.calls.map(([{ bar, style }]) => `${bar} ${style}`)

// Below Android 15 both bars are dark, and with a web view below 140 both are light, whatever is
// shown. Otherwise theme and page decide for both bars, and a call darkens only the status bar.
it.each([
  // Android, web view, dark theme, dark page, call; status bar, navigation bar
  [34, 150, false, false, false, 'DARK', 'DARK'],
  [35, 139, true, true, true, 'LIGHT', 'LIGHT'],
  [35, 140, false, false, false, 'LIGHT', 'LIGHT'],
  [35, 140, true, false, false, 'DARK', 'DARK'],
  [35, 140, false, true, false, 'DARK', 'DARK'],
  [35, 140, false, false, true, 'DARK', 'LIGHT'],
  [36, null, false, false, true, 'DARK', 'LIGHT'],
])(
  'Android %s, web view %s, dark theme %s, dark page %s, call %s: bars %s and %s',
  async (sdkVersion, webView, theme, page, call, statusBar, navigationBar) => {
    phone.sdkVersion = sdkVersion
    userAgent(webView)
    const bars = createSystemBarStyleController()
    // The first change starts the work, which waits for the Android version; the other two are
    // noted meanwhile and share its promise. So one pair of calls carries all three.
    await Promise.all([bars.setTheme(theme), bars.setDarkPage(page), bars.setCallActive(call)])
    expect(told()).toEqual([`StatusBar ${statusBar}`, `NavigationBar ${navigationBar}`])
  },
)

it('names only the status bar to an iPhone, which would take the other for it', async () => {
  phone.platform = 'ios'
  await createSystemBarStyleController().setCallActive(true)
  expect(told()).toEqual(['StatusBar DARK'])
})

it('never shows a mix of old and new', async () => {
  const bars = createSystemBarStyleController()
  // The theme changes while the status bar is being told. The navigation bar of that round is
  // skipped, and a new round tells both the dark style.
  phone.setStyle.mockImplementationOnce(async () => void bars.setTheme(true))
  await bars.setTheme(false)
  expect(told()).toEqual(['StatusBar LIGHT', 'StatusBar DARK', 'NavigationBar DARK'])
})

it('tries again at the next change when the version of Android was unknown', async () => {
  const warn = vi.spyOn(logger, 'warn').mockImplementation(() => {})
  phone.sdkVersion = 0
  const bars = createSystemBarStyleController()
  // Resolves although the version couldn't be read; the failure is only logged, and nothing is
  // kept that would stop another reading.
  await bars.setTheme(true)
  expect(told()).toEqual([])
  expect(warn).toHaveBeenCalledWith(
    'Native system-bar style could not be synchronized:',
    'Android SDK version is unavailable',
  )
  phone.sdkVersion = 36
  // Each bar catches its own failure, so the navigation bar is still told. `refresh` sends the
  // dark theme remembered from the failed attempt.
  phone.setStyle.mockRejectedValueOnce(new Error('no status bar'))
  await bars.refresh()
  expect(told()).toEqual(['StatusBar DARK', 'NavigationBar DARK'])
})

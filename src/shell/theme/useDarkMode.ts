import { computed, onMounted, readonly, ref, watch } from 'vue'
import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'
import type { systemBarStyle } from '@/phone/systemBarStyle'
import { logger } from '@/server/logger'
import { onReturn } from '../root/onReturn'
import { THEME_COLORS, THEME_KEY } from './pageTheme'

export type ThemeMode = 'light' | 'dark' | 'system'

const MODES: readonly unknown[] = ['light', 'dark', 'system']
const isThemeMode = (mode: unknown): mode is ThemeMode => MODES.includes(mode)

const stored = localStore.read(THEME_KEY)
const themeMode = ref<ThemeMode>(isThemeMode(stored) ? stored : 'system')
const isSystemDark = ref(false)
const isDark = computed(() =>
  themeMode.value === 'system' ? isSystemDark.value : themeMode.value === 'dark',
)

function readSystemTheme() {
  try {
    isSystemDark.value = matchMedia('(prefers-color-scheme: dark)').matches
  } catch {
    isSystemDark.value = false
  }
}
readSystemTheme()

/** The inline script of the application page does the same before the first paint. */
function applyTheme() {
  const theme = isDark.value ? 'dark' : 'light'
  document.documentElement.classList.toggle('dark', isDark.value)
  document.documentElement.dataset.theme = theme
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', THEME_COLORS[theme])
  void withSystemBars(bars => bars.setTheme(isDark.value))
}

type SystemBars = typeof systemBarStyle

/** Only phones let the application colour the bars around it. */
export async function withSystemBars(change: (bars: SystemBars) => unknown) {
  if (!isNativeShell()) return
  try {
    const bars = await import('@/phone/systemBarStyle')
    await change(bars.systemBarStyle)
  } catch (error) {
    logger.warn('The bars of the phone could not be reached:', error)
  }
}

watch(isDark, applyTheme)

function refresh() {
  readSystemTheme()
  applyTheme()
}
// Not every browser tells of the change while the page is in the background.
onReturn(refresh)
listen(window, 'pageshow', refresh)
let frame = 0
listen(window, 'resize', () => {
  cancelAnimationFrame(frame)
  frame = requestAnimationFrame(() => withSystemBars(bars => bars.refresh()))
})
try {
  const preference = matchMedia('(prefers-color-scheme: dark)')
  // Phones that are no longer updated know only the older form.
  const knowsEvents = Boolean((preference as Partial<MediaQueryList>).addEventListener)
  if (knowsEvents) listen(preference, 'change', readSystemTheme)
  else preference.addListener(readSystemTheme)
} catch {
  // Then the system counts as light.
}

function setThemeMode(mode: unknown) {
  if (!isThemeMode(mode)) return logger.warn('Invalid theme mode:', mode)
  themeMode.value = mode
  localStore.write(THEME_KEY, mode)
  applyTheme()
}

const getSystemTheme = () => (isSystemDark.value ? 'dark' : 'light')

const NEXT = { light: 'dark', dark: 'system', system: 'light' } as const

/** Light, dark, or as the device has it. */
export function useDarkMode() {
  onMounted(applyTheme)
  return {
    isDark: readonly(isDark),
    themeMode: readonly(themeMode),
    setThemeMode,
    toggleDarkMode: () => setThemeMode(isDark.value ? 'light' : 'dark'),
    cycleTheme: () => setThemeMode(NEXT[themeMode.value]),
    getSystemTheme,
  }
}

import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { isNativeShell } from '@/lib/nativeShell'
import AppStoreLinks from './AppStoreLinks.vue'

vi.mock('@/lib/nativeShell', () => ({ isNativeShell: vi.fn(() => false) }))

const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)'
const ANDROID = 'Mozilla/5.0 (Linux; Android 14)'

async function open(userAgent: string, maxTouchPoints = 0, standalone = false) {
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints, standalone })
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  const links = mount(AppStoreLinks, {
    props: { isEnglish: true, showQr: true },
    global: { stubs: { RouterLink: { template: '<a><slot /></a>' } } },
  })
  await links.vm.$nextTick()
  return links
}

it.each([
  ['an Android phone', ANDROID, 5, false, 'Kivrel for Android', 'Google Play'],
  ['a Mac', MAC, 0, false, 'Kivrel for Android', 'Add to Dock'],
  ['an iPad, which calls itself a Mac', MAC, 5, false, 'Kivrel on iPhone and iPad', 'Tap Share'],
  ['the Home Screen of an iPad', MAC, 5, true, 'Kivrel on iPhone and iPad', 'Turn notifications on'],
])('on %s it tells how to install there', async (_, agent, touchPoints, installed, name, advice) => {
  const links = await open(agent, touchPoints, installed)
  expect(links.get('[role=group]').attributes('aria-label')).toBe(name)
  expect(links.text()).toContain(advice)
  expect(links.text().includes('RuStore')).toBe(name.endsWith('Android'))
})

it('shows each store as a code for the phone beside the computer', async () => {
  const links = await open(ANDROID)
  await vi.waitFor(() => expect(links.findAll('img')).toHaveLength(2))
  expect(links.findAll('img').map(code => code.attributes('alt'))).toEqual([
    'QR code for Kivrel on Google Play',
    'QR code for Kivrel on RuStore',
  ])
})

it('says nothing in the application of a phone, which is installed', async () => {
  vi.mocked(isNativeShell).mockReturnValue(true)
  expect((await open(ANDROID)).text()).toBe('')
})

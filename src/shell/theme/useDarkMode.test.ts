import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'

let isSystemDark = false
let tellPage = () => {}

beforeEach(() => {
  vi.resetModules()
  localStorage.clear()
  vi.stubGlobal('matchMedia', () => ({
    get matches() {
      return isSystemDark
    },
    addEventListener: (_: string, hear: () => void) => (tellPage = hear),
    removeEventListener: () => (tellPage = () => {}),
  }))
})

async function open(stored?: string) {
  if (stored) localStorage.setItem('themeMode', stored)
  const { useDarkMode } = await import('./useDarkMode')
  let mode!: ReturnType<typeof useDarkMode>
  // The theme outlives the screen that has asked for it first.
  mount({ setup: () => ((mode = useDarkMode()), () => null) }).unmount()
  return mode
}
const shown = () => document.documentElement.dataset.theme

it('follows the system until somebody chooses, also when the choice can’t be read', async () => {
  isSystemDark = true
  const mode = await open('sepia')
  expect(shown()).toBe('dark')
  isSystemDark = false
  tellPage()
  await vi.waitFor(() => expect(shown()).toBe('light'))
  mode.toggleDarkMode()
  expect([shown(), localStorage.getItem('themeMode')]).toEqual(['dark', 'dark'])
})

it('goes round: light, dark, as the system has it', async () => {
  const mode = await open('light')
  const round = [1, 2, 3].map(() => {
    mode.cycleTheme()
    return mode.themeMode.value
  })
  expect(round).toEqual(['dark', 'system', 'light'])
})

it('refuses a mode that it doesn’t know', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const mode = await open('dark')
  mode.setThemeMode('sepia')
  expect(mode.themeMode.value).toBe('dark')
  expect(warn).toHaveBeenCalledWith('Invalid theme mode:', 'sepia')
})

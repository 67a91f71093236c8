/*
 * Checks how the application's mode, its darkness, the hour and the stored choice together decide
 * the map's theme. Each case starts with an empty localStorage and a clock of its own, so neither
 * an earlier choice nor the real hour reaches it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { resolveMapTheme, saveMapTheme } from './mapThemes'

beforeEach(() => localStorage.clear())
afterEach(() => vi.useRealTimers())

/**
 * Times without a zone count as local, as getHours reads them. They lie on both sides of the
 * limits: 21:00 is already night, 06:00 no longer.
 */
const [day, evening, night, morning] = [
  '2026-05-05T20:59',
  '2026-05-05T21:00',
  '2026-05-05T05:59',
  '2026-05-05T06:00',
]

it.each([
  ['light', 'light', false, night, 'satellite'],
  ['dark', 'dark', true, day, 'satellite'],
  ['satellite', 'system', true, night, 'satellite'],
  ['dark', 'system', true, day, 'auto'],
  ['light', 'system', false, day, 'auto'],
  ['dark', 'system', false, evening, 'auto'],
  ['dark', 'system', false, night, 'a map of earlier days'],
  ['light', 'system', false, morning, 'auto'],
] as const)(
  'shows "%s" with the application %s, dark: %s, at %s, chosen: %s',
  (id, mode, isDark, time, chosen) => {
    vi.useFakeTimers({ now: new Date(time) })
    // The cast lets through words that are no theme, which must then count like 'auto'.
    saveMapTheme(chosen as 'auto')
    expect(resolveMapTheme(mode, isDark).id).toBe(id)
  },
)

it('leaves the map light at night where somebody wants it so', () => {
  vi.useFakeTimers({ now: new Date(night) })
  localStorage.setItem('tarvex_auto_night_mode', 'false')
  expect(resolveMapTheme('system', false).id).toBe('light')
})

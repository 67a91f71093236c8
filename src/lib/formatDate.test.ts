import { afterEach, expect, it, vi } from 'vitest'
import { dateAndTime } from './formatDate'
import { interfaceLocale } from './texts'

afterEach(() => {
  vi.unstubAllEnvs()
  interfaceLocale.value = 'ru'
})

it('tells the time of where people are by now, in the language of now', () => {
  const moment = '2026-01-02T03:04:05Z'
  vi.stubEnv('TZ', 'Europe/Kaliningrad')
  expect(dateAndTime(moment)).toBe('2 янв. 2026 г., 05:04')
  vi.stubEnv('TZ', 'Europe/Moscow')
  expect(dateAndTime(moment)).toBe('2 янв. 2026 г., 06:04')
  interfaceLocale.value = 'en'
  expect(dateAndTime(moment)).toBe('2 Jan 2026, 06:04')
  // Over the border it is as late in winter, but not in summer.
  vi.stubEnv('TZ', 'Europe/Vilnius')
  expect(dateAndTime(moment)).toBe('2 Jan 2026, 05:04')
  vi.stubEnv('TZ', 'Europe/Kaliningrad')
  expect(dateAndTime('2026-07-02T03:04:05Z')).toBe('2 Jul 2026, 05:04')
  expect(dateAndTime('soon')).toBe('Invalid Date')
})

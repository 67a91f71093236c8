import { afterEach, expect, it } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import { reviewDate } from '../reviews/reviewDate'
import { memberSince, responseTime } from './personWords'

afterEach(() => void (interfaceLocale.value = 'ru'))

it.each<[number | null, string]>([
  [null, '—'],
  [0, '<1 мин'],
  [59, '59 мин'],
  [60, '1 ч'],
  [90, '2 ч'],
  [1409, '23 ч'],
  [1410, '1 дн'],
  [3 * 24 * 60, '3 дн'],
])('says how long an answer of %s minutes takes', (minutes, text) => {
  const { value, unit } = responseTime(minutes)
  expect([value, unit].filter(Boolean).join(' ')).toBe(text)
})

it('tells the month in the form that follows "с"', () => {
  expect(memberSince('2026-12-03T12:00:00')).toBe('декабря 2026')
  interfaceLocale.value = 'en'
  expect(memberSince('2026-12-03T12:00:00')).toBe('December 2026')
})

it.each([
  ['2026-12-24T09:05:00', 'сегодня'], // by a clock that is ahead
  ['2026-12-23T23:59:00', 'вчера'],
  ['2026-12-18T00:01:00', '6 дней назад'],
  ['2026-12-17T23:59:00', '17 декабря 2026 г.'],
])('says when a review of %s was written', (time, text) =>
  expect(reviewDate(time, Date.parse('2026-12-24T09:00:00'))).toBe(text),
)

import { expect, it } from 'vitest'
import { newsDate } from './newsDate'

const now = Date.parse('2026-12-24T12:00:00Z')
const hour = 60 * 60 * 1000

it.each([
  [-0.1, 'Сегодня'],
  [23, 'Сегодня'],
  [25, 'Вчера'],
  [6 * 24, '6 дн. назад'],
  [8 * 24, '16 дек.'],
])('names the day of what is %s hours old', (hours, label) =>
  expect(newsDate(new Date(now - hours * hour).toISOString(), now)).toBe(label),
)

it.each([null, undefined, '', 'вчера'])('says nothing of the time %j', time =>
  expect(newsDate(time, now)).toBe(''),
)

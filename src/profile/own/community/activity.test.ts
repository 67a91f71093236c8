import { expect, it } from 'vitest'
import type { HelpRequest } from '@/requests/helpRequest'
import { formatTimeAgo, nameRequest, newestRequests } from './activity'

const now = Date.parse('2026-05-20T12:00:00')
const at = (minutes: number) => new Date(now - minutes * 60_000).toISOString()
const day = 24 * 60

it.each([
  [at(-5), 'сейчас'],
  [at(0.9), 'сейчас'],
  [at(59.9), '59 мин назад'],
  [at(day - 1), '23 ч назад'],
  [at(7 * day - 1), '6 дн назад'],
  [at(7 * day), '13 мая'],
  [at(365 * day), '20 мая 2025 г.'],
  [undefined, ''],
])('tells how long ago %s was: %s', (time, words) => expect(formatTimeAgo(time, now)).toBe(words))

it.each([
  ['fuel', 'Закончилось топливо'],
  ['', 'Заявка'],
  ['charging', 'Заявка #0b1c2d3e'],
])('names a request of the kind "%s": %s', (problem_type, name) =>
  expect(nameRequest({ id: '0b1c2d3e-0000', problem_type } as HelpRequest)).toBe(name),
)

it('takes the five newest requests', () => {
  const requests = [3, 1, 6, 2, 5, 4].map(age => ({ id: String(age), created_at: at(age) }) as HelpRequest)
  expect(newestRequests(requests).map(({ id }) => id)).toEqual(['1', '2', '3', '4', '5'])
})

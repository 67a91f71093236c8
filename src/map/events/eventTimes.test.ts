import { expect, it } from 'vitest'
import { formatAge, formatHours, formatMoment, visibleForText } from './eventTimes'

const now = Date.parse('2026-05-01T12:00:00')
const at = (minutes: number) => new Date(now + minutes * 60_000).toISOString()

it.each([
  [formatAge(at(-59 / 60), now), 'только что'],
  [formatAge(at(-12.9), now), '12 мин. назад'],
  [formatAge(at(-61), now), '1 ч. назад'],
  [formatAge(at(-60 * 49), now), '2 дн. назад'],
  [formatAge(undefined, now), ''],
  [visibleForText(at(90), now), 'видно ещё 1 ч.'],
  [visibleForText(at(-1), now), ''],
  [visibleForText('soon', now), ''],
  [formatMoment(at(-60), now), '11:00'],
  [formatMoment(at(-60 * 24 * 7), now), '24 апр., 12:00'],
  [[1, 2, 12, 24, 7 * 24].map(formatHours).join(), '1 час,2 часа,12 часов,24 часа,7 дней'],
])('tells times as people do: %s', (told, expected) => expect(told).toBe(expected))

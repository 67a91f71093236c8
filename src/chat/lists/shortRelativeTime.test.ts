import { expect, it } from 'vitest'
import { formatShortRelativeTime } from './shortRelativeTime'

const now = Date.parse('2026-05-14T12:00:00Z')

it.each([
  ['2026-05-14T12:03:00Z', 'сейчас'],
  ['2026-05-14T11:59:30Z', 'сейчас'],
  ['2026-05-14T11:58:30Z', '1 мин'],
  ['2026-05-14T11:00:00Z', '1 ч'],
  ['2026-05-13T10:00:00Z', '1 дн'],
  ['2026-05-07T12:00:01Z', '6 дн'],
  ['2026-05-06T12:00:00Z', '6 мая'],
  ['', ''],
])('says how long ago %s was', (time, label) =>
  expect(formatShortRelativeTime(Date.parse(time), now)).toBe(label),
)

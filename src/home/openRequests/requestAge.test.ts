import { expect, it } from 'vitest'
import { requestAge } from './requestAge'

const now = Date.parse('2026-03-14T12:00:00Z')

it.each([
  ['2026-03-14T12:05:00Z', 'только что'],
  ['2026-03-14T11:59:01Z', 'только что'],
  ['2026-03-14T11:59:00Z', '1 мин'],
  ['2026-03-14T11:00:01Z', '59 мин'],
  ['2026-03-14T11:00:00Z', '1 ч'],
  ['2026-03-13T12:00:01Z', '23 ч'],
  ['2026-03-13T12:00:00Z', '13 мар.'],
  ['soon', ''],
])('tells of %s as "%s"', (createdAt, age) => expect(requestAge(createdAt, now)).toBe(age))

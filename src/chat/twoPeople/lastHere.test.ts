import { expect, it } from 'vitest'
import { lastHere } from './lastHere'

const at = (minute: number) => new Date(2027, 0, 1, 12, minute).toISOString()

it.each([
  ['has only looked in', [{ is_mine: true, createdAt: at(9) }], 5],
  ['has written since', [{ createdAt: at(7) }, { is_mine: true, createdAt: at(9) }], 7],
  ['has read since', [{ is_mine: true, createdAt: at(6), read_at: at(8) }], 8],
  ['has only called since', [{ message_type: 'system', createdAt: at(9) }], 5],
  ['has just written, by a slow clock', [{ createdAt: at(20) }], 10],
] as const)('knows when a partner was here who %s', (_, messages, minute) => {
  expect(lastHere(at(5), messages, Date.parse(at(10)))).toBe(Date.parse(at(minute)))
})

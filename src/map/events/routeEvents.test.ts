import { expect, it } from 'vitest'
import { readMapEventIds, sweepExpiredRouteEvents } from './routeEvents'

const now = Date.parse('2026-05-01T12:00:00Z')
const at = (minutes: number) => new Date(now + minutes * 60_000).toISOString()
const hour = 3_600_000

it.each([
  ['nothing', [], [], null],
  [
    'what is over, and the next',
    [
      { id: 'a', expires_at: at(0) },
      { id: 'b', expiresAt: at(2) },
    ],
    ['a'],
    120_000,
  ],
  ['far ahead', [{ id: 'a', expires_at: at(180) }], [], hour],
  ['no end', [{ id: 'a' }, { id: 'b', expires_at: '' }, { id: 'c', expires_at: 'soon' }], [], null],
  ['ids', [' a ', 'a', '', 7, 'x'.repeat(65)].map(id => ({ id, expires_at: at(-1) })), ['a'], null],
])('tells which events are over: %s', (_, events, expiredIds, nextExpiryDelayMs) =>
  expect(sweepExpiredRouteEvents(events, { nowMs: now })).toEqual({ expiredIds, nextExpiryDelayMs }),
)

it('looks at no more events, and waits no longer, than it is told', () => {
  const events = [5, 1].map(minutes => ({ id: 'a', expires_at: at(minutes) }))
  const sweep = (options: object) =>
    sweepExpiredRouteEvents(events, { nowMs: now, ...options }).nextExpiryDelayMs
  expect([{}, { maxEvents: 1 }, { maxEvents: NaN }, { maxDelayMs: 1 }].map(sweep)).toEqual([
    60_000, 300_000, 60_000, 1000,
  ])
})

it.each([
  [{ ids: ['a', 'b', 'a'], id: 'c' }, ['a', 'b', 'c']],
  [{ id: ' a ' }, ['a']],
  [{ ids: 'a' }, []],
  [null, []],
])('reads from %o which events are gone', (message, ids) => expect(readMapEventIds(message)).toEqual(ids))

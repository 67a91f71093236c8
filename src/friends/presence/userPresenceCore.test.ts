import { expect, it } from 'vitest'
import {
  lastSeenBucket,
  mergePartnerVisit,
  mergePresenceIntoUser,
  presenceSnapshotFromEvent,
} from './userPresenceCore'

const nowMs = Date.parse('2026-05-05T12:00:00Z')
const at = (time: string) => `2026-05-05T${time}.000Z`

it.each<[string, object, boolean | undefined, object | null]>([
  [
    'the same person by two names',
    { partnerId: '7', friend: { id: 7 } },
    true,
    { userId: '7', isOnline: true },
  ],
  ['two people', { partnerId: '7', userId: '8' }, true, null],
  ['its type', { userId: 7, type: 'friend_offline' }, true, { isOnline: false }],
  ['nothing of being here', { partnerId: 7 }, undefined, null],
  ['no time', { userId: 7, is_online: false }, undefined, { lastSeen: at('12:00:00') }],
  [
    'a time in another zone',
    { userId: 7, last_seen: '2026-05-05T14:59:00+03:00' },
    true,
    { lastSeen: at('11:59:00') },
  ],
  ['a time without a zone', { userId: 7, last_seen: '2026-05-05 11:00:00' }, true, null],
  [
    'a time within the skew of clocks',
    { userId: 7, last_seen: at('12:04:00') },
    true,
    { lastSeen: at('12:04:00') },
  ],
  ['a time to come', { userId: 7, last_seen: at('12:10:00') }, true, null],
  ['whose readiness', { friend: { id: 7, is_available_to_help: true } }, true, { isAvailableToHelp: true }],
])('reads an event that tells %s', (_, event, fallbackOnline, expected) => {
  const snapshot = presenceSnapshotFromEvent(event, { fallbackOnline, nowMs })
  if (expected) expect(snapshot).toMatchObject(expected)
  else expect(snapshot).toBeNull()
})

it('lets nothing older take the place of what is known of somebody', () => {
  const user = { id: 7, is_online: true, last_seen: at('11:00:00'), is_available_to_help: true }
  const told = (lastSeen: string) =>
    mergePresenceIntoUser(user, { userId: '7', isOnline: false, lastSeen }, nowMs)
  expect(told(at('10:59:59'))).toBe(user)
  expect(told(at('11:00:00'))).toEqual({ ...user, is_online: false })
  expect(
    mergePresenceIntoUser({ ...user, id: 8 }, { userId: '7', isOnline: false, lastSeen: at('11:30:00') }),
  ).toMatchObject({ is_online: true })
})

it.each<[unknown, object]>([
  [at('11:59:30'), { kind: 'justNow' }],
  [at('11:00:01'), { kind: 'relative', value: -59, unit: 'minute' }],
  [at('11:00:00'), { kind: 'relative', value: -1, unit: 'hour' }],
  ['2026-04-28T12:00:01Z', { kind: 'relative', value: -6, unit: 'day' }],
  ['2026-04-28T12:00:00Z', { kind: 'longAgo' }],
  ['2026-05-05 11:59:30', { kind: 'longAgo' }],
  [null, { kind: 'longAgo' }],
])('says how long ago %s was', (time, expected) => expect(lastSeenBucket(time, nowMs)).toEqual(expected))

it('keeps the last visit to this chat by this partner', () => {
  const tell = (lastVisitedAt: string, chatId = 'c') =>
    mergePartnerVisit(
      at('11:00:00'),
      { chatId, partnerId: 7, lastVisitedAt },
      { chatId: 'c', partnerId: '7', nowMs },
    )
  expect(tell(at('11:30:00'))).toBe(at('11:30:00'))
  expect(tell(at('10:30:00'))).toBe(at('11:00:00'))
  expect(tell(at('11:30:00'), 'another')).toBe(at('11:00:00'))
})

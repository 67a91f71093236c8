import { expect, it } from 'vitest'
import { parseLivePosition, parseOnlineUsersSnapshot } from './onlineUsers'

const user = {
  id: '0123456789abcdef',
  full_name: 'Игорь',
  phone: '+79000000002',
  is_available_to_help: true,
  last_location_lat: 54.7,
  last_location_lon: 20.5,
  location_trusted: true,
  location_is_spoofed: false,
  location_warning_points: 29,
}
const read = (fields: object) =>
  parseOnlineUsersSnapshot({ count: 1, users: [{ ...user, ...fields }] }).users[0]
const reported = { reported_location_lat: 55, reported_location_lon: 21 }

it.each([
  ['somebody trusted', {}, { name: 'Игорь', isSuspect: false, positionKind: 'trusted', lat: 54.7 }],
  ['too many warnings', { location_warning_points: 30 }, { isSuspect: true, lat: 54.7 }],
  ['a position that is only claimed', { location_trusted: false, ...reported }, { lat: 55, isSuspect: true }],
  ['the last good one for want of it', { location_trusted: false }, { lat: 54.7, positionKind: 'reported' }],
  ['a phone for a name', { full_name: ' ' }, { name: '+7•••••••0002' }],
  ['the id for want of both', { full_name: null, phone: '+1234567' }, { name: '0123456789ab' }],
  ['−1 for an unknown speed', { last_location_speed: -1 }, { speed: undefined }],
])('shows %s', (_, fields, shown) => {
  expect(read(fields)).toMatchObject(shown)
})

it('refuses somebody without the place that is vouched for', () => {
  expect(() => read({ last_location_lat: 'x', ...reported })).toThrow()
})

it('tells when there are more people than it has', () => {
  const reply = { count: 1, total: 10, users: [user] }
  expect(parseOnlineUsersSnapshot(reply)).toMatchObject({ total: 10, truncated: true })
  expect(() => parseOnlineUsersSnapshot({ ...reply, truncated: false })).toThrow()
  expect(() => parseOnlineUsersSnapshot({ ...reply, count: 2 })).toThrow()
})

it('lays a live position over what is known', () => {
  const sent = { helperId: user.id, latitude: 54.8, longitude: 20.6, timestamp: 1000, isSpoofed: false }
  const known = { ...read({ location_warning_points: 40 })!, accuracy: 9 }
  expect(parseLivePosition(sent, () => known)).toMatchObject({
    name: 'Игорь',
    lat: 54.8,
    accuracy: undefined,
    isSuspect: false,
    warningPoints: 40,
  })
  expect(parseLivePosition({ ...sent, accuracy: 5001 }, () => undefined)).toMatchObject({
    name: '0123456789ab',
    accuracy: undefined,
  })
  for (const wrong of [{ isSpoofed: undefined }, { isSpoofed: true }, { timestamp: 'soon' }]) {
    expect(() => parseLivePosition({ ...sent, ...wrong }, () => known)).toThrow()
  }
})

/*
 * Checks what people hear over their sockets when others move, change their readiness, come or go,
 * and who may enter a chat. Each test starts its own service, lets people join and sends events.
 * What arrives is read with heard(), which gives only what came since it was last asked, so a call
 * without a use for the result clears what came before.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { kinds } from './chat/chat'
import { serviceForTest } from './testing'
import { place } from './town/places'

/**
 * The southern edge matters: the first test moves Igor to 54.69, just below it.
 */
const bounds = { north: 54.75, south: 54.7, east: 20.6, west: 20.4 }

it('shows ready helpers to those who have them in sight', async () => {
  const { join } = await serviceForTest()
  const [anna, igor] = [await join('anna'), await join('igor')]
  await anna.heard()
  const subscribe = (viewport: object) => anna.emit('map:join', viewport)
  // The protocol is refused even with good bounds, and the right protocol is refused without them.
  expect(await subscribe({ protocol: 1, bounds })).toMatchObject({ code: 'MAP_SUBSCRIPTION_UNSUPPORTED' })
  expect(await subscribe({ protocol: 2, bounds: {} })).toMatchObject({ code: 'MAP_SUBSCRIPTION_INVALID' })
  expect(await subscribe({ protocol: 2, bounds })).toEqual({ success: true })

  const { latitude, longitude } = place(1)
  // Igor's place inside the bounds reaches Anna. Of his three moves to the south, she hears only
  // the second, made while she watches him. Once he is no longer ready, she hears of that, but not
  // of his return into the bounds, and can't start watching again.
  await igor.call('POST', '/location/update', { latitude, longitude, accuracy: 10 })
  const south = { latitude: 54.69, longitude } // of the map
  await igor.emit('location:update', south)
  const { id: helperId } = igor
  await anna.emit('helper:start_watching', { helperId })
  await igor.emit('location:update', south)
  await anna.emit('helper:stop_watching', { helperId })
  await igor.emit('location:update', south)
  await igor.call('PATCH', '/auth/profile', { is_available_to_help: false })
  await igor.emit('location:update', { latitude, longitude })
  await anna.emit('helper:start_watching', { helperId })

  // The list has to match in length and order, so the moves she must not hear of would fail the
  // test.
  expect(await anna.heard()).toMatchObject([
    ['helpers:position_update', { helperId, latitude, longitude, accuracy: 10, source: null }],
    ['helper:watching_started', { helperId, success: true }],
    ['helpers:position_update', { helperId, ...south }],
    ['helper:status_changed', { helperId, is_available_to_help: false }],
    ['helper:watching_started', { helperId, success: false, code: 'HELPER_NOT_VISIBLE' }],
  ])
  // Igor hears his own moves wherever he is, all three in the south included, but not the last
  // one, made when he was no longer ready.
  expect(await igor.heard()).toMatchObject([
    ['helpers:position_update', { helperId, latitude, longitude }],
    ...Array(3).fill(['helpers:position_update', { helperId, ...south }]),
  ])
})

it('hides a helper from whoever has blocked them', async () => {
  const { join } = await serviceForTest()
  const [anna, igor] = [await join('anna'), await join('igor')]
  // Anna has the map open before she blocks him, so the block has to work on a subscription that
  // is already there.
  await anna.emit('map:join', { protocol: 2, bounds })
  await anna.call('POST', `/friends/${igor.id}/block`)
  await anna.heard()

  await anna.emit('helper:start_watching', { helperId: igor.id })
  await igor.emit('location:update', place(1))
  await igor.call('PATCH', '/auth/profile', { is_available_to_help: false })
  // Off and on again: neither change may reach Anna, whose only event is the refusal to watch.
  await igor.call('PATCH', '/auth/profile', { is_available_to_help: true })

  expect(await anna.heard()).toMatchObject([
    ['helper:watching_started', { success: false, code: 'HELPER_NOT_VISIBLE' }],
  ])
  const { helpers } = (await anna.call('GET', '/users/available-helpers')).body
  expect(helpers.map((helper: { id: string }) => helper.id)).not.toContain(igor.id)
})

it.each([
  ['chat:join', 'chatId'],
  ['city_chat:join', 'cityChatId'],
  ['global_chat:join', 'globalChatId'],
] as const)('%s lets only members in, and says where', async (event, field) => {
  const { state, join } = await serviceForTest()
  const [anna, pavel] = [await join('anna'), await join('pavel')]
  const chats = [...state.chats.values(), ...state.groupChats.values()]
  // Finds a planted chat whose kind has the prefix of the event, so each row tests its own kind of
  // chat.
  const chat = chats.find(({ kind }) => event === `${kinds[kind].prefix}:join`)!
  // Pavel is taken out of the members first, so that his refusal doesn't depend on who was planted
  // there.
  Object.assign(chat, { members: chat.members.filter(id => id !== pavel.id) })
  const room = { [field]: chat.id }

  expect(await anna.emit(event, room)).toEqual({ success: true, ...room })
  expect(await pavel.emit(event, room)).toEqual({ success: false, code: 'CHAT_ACCESS_DENIED' })
})

it('tells friends who comes and, a little later, who has gone', async () => {
  const { join } = await serviceForTest()
  const anna = await join('anna')
  await anna.emit('map:join', { protocol: 2, bounds })

  const igor = await join('igor')
  // Igor's second connection: Anna still hears only once that he has come.
  const tablet = await join('igor')
  const friendId = igor.id
  expect(await anna.heard()).toMatchObject([
    ['friend_online', { friendId, is_online: true, last_seen: expect.any(String) }],
    ['chat:partnerStatus', { partnerId: friendId, is_online: true }],
    ['helper:came_online', { helperId: friendId, latitude: place(2).latitude }],
  ])

  // Only these two timers are faked, and only after everybody has joined; the sockets go on in
  // real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  igor.leave()
  await anna.heard()
  // Igor's first connection has been gone for 4 seconds when the tablet leaves. After 4 more, 8
  // since the first, Anna still hears nothing. One more second makes 5 since the tablet left, and
  // he counts as gone: the wait runs from the last connection.
  vi.advanceTimersByTime(4000)
  tablet.leave()
  expect(await anna.heard()).toEqual([])
  vi.advanceTimersByTime(4000)
  expect(await anna.heard()).toEqual([])
  vi.advanceTimersByTime(1000)
  expect(await anna.heard()).toMatchObject([
    ['friend_offline', { friendId, is_online: false }],
    ['chat:partnerStatus', { partnerId: friendId, is_online: false }],
    ['helper:went_offline', { helperId: friendId }],
  ])
})

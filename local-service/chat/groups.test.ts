import { expect, it, onTestFinished, vi } from 'vitest'
import {
  parseCityCatalog,
  parseCityChatHistory,
  parseCityChatJoin,
  parseGlobalChatHistory,
  parseGlobalChatJoin,
  parseMyCityChats,
} from '../../src/chat/group/groupContracts'
import { serviceForTest } from '../testing'
import { conversationForTest } from './testing'

it('tells of cities and rooms what the client asks for', async () => {
  const { join } = await serviceForTest()
  const anna = await join('anna')
  const ask = async (method: string, path: string, body?: object) =>
    (await anna.call(method, path, body)).body

  const cities = parseCityCatalog(await ask('GET', '/city-chats/cities?limit=4'))
  expect(cities.map(({ name }) => name)).toEqual(['Москва', 'Санкт-Петербург', 'Калининград', 'Химки'])
  const moscow = cities[0]!
  const wish = { cityId: moscow.id, cityName: moscow.name, region: moscow.region }
  const opened = parseCityChatJoin(await ask('POST', '/city-chats/join', wish), moscow)
  expect(opened).toMatchObject({ participants_count: 1, messages_count: 0, lastMessage: null })
  parseCityChatHistory(await ask('GET', `/city-chats/${opened.id}/messages`), opened.id)

  const rooms = parseMyCityChats(await ask('GET', '/city-chats/my-chats'))
  expect(rooms).toMatchObject([
    { city_name: 'Москва' },
    { city_name: 'Калининград', participants_count: 5, unread_count: 2, lastMessage: { is_edited: true } },
    { city_name: 'Зеленоградск', participants_count: 3, unread_count: 0 },
  ])
  const page = parseCityChatHistory(await ask('GET', `/city-chats/${rooms[1]!.id}/messages`), rooms[1]!.id)
  expect(page).toMatchObject({ total: 5, hasMore: false, record: { pinnedMessageId: page.messages[0]!.id } })

  const everybody = parseGlobalChatJoin(await ask('POST', '/global-chats/join'))
  parseGlobalChatHistory(await ask('GET', `/global-chats/${everybody.id}/messages?limit=1`), everybody.id)
})

it.each([
  [{ cityId: 11, cityName: 'Тула' }, 404],
  [{ cityId: '3', cityName: 'Калининград' }, 400],
  [{ cityId: 3, cityName: 'калининград' }, 400],
])('joining %j gives %i', async (wish, status) => {
  const { join } = await serviceForTest()
  expect((await (await join('anna')).call('POST', '/city-chats/join', wish)).status).toBe(status)
})

it('counts who comes and goes, and lets those who left hear nothing more', async () => {
  const { anna, dmitry, chat, about, say, join } = await conversationForTest('city')
  const { created_at: readAt } = await say(anna, 'Привет')
  await anna.heard()

  const [olga, tablet] = [await join('olga'), await join('olga')]
  const wish = { cityId: 5, cityName: 'Советск' }
  const joined = await olga.call('POST', '/city-chats/join', wish)
  expect(joined.body.data).toMatchObject({ participants_count: 3, unread_count: 0 })
  expect((await olga.call('POST', '/city-chats/join', wish)).body).toEqual(joined.body)
  for (const device of [olga, tablet]) await device.emit('city_chat:join', about)
  for (const device of [olga, tablet]) await device.heard()

  expect((await olga.call('POST', `${chat}/leave`)).status).toBe(200)
  expect((await tablet.call('POST', `${chat}/leave`)).body.code).toBe('ALREADY_DONE')
  await say(dmitry, 'Кто здесь?')
  expect([await olga.heard(), await tablet.heard()]).toEqual([[], []])
  expect((await olga.call('GET', `${chat}/messages`)).status).toBe(403)
  expect(await tablet.emit('city_chat:join', about)).toMatchObject({ code: 'CHAT_ACCESS_DENIED' })

  const ofGroups = (await anna.heard()).filter(([name]) => name.startsWith('city_chat:'))
  expect(ofGroups).toMatchObject([
    ['city_chat:participantsCount', { ...about, participantsCount: 3 }],
    ['city_chat:read', { ...about, readBy: olga.id, readAt }],
    ['city_chat:participantsCount', { ...about, participantsCount: 2 }],
    ['city_chat:newMessage', {}],
    ['city_chat:listChanged', {}],
  ])
})

it.each(['city', 'global'] as const)('mutes a %s room for one member', async kind => {
  const { anna, dmitry, chat, id } = await conversationForTest(kind)
  const mute = async (muted: unknown) => anna.call('PUT', `${chat}/notifications`, { muted })
  expect((await mute(true)).body).toEqual({ success: true, chatType: kind, chatId: id, isMuted: true })
  const isMuted = async (who: typeof anna) =>
    (await who.call('GET', `${chat}/messages`)).body.data.chat.notifications_muted
  expect([await isMuted(anna), await isMuted(dmitry)]).toEqual([true, false])
  expect((await mute('yes')).status).toBe(400)
  await mute(false)
  expect(await isMuted(anna)).toBe(false)
})

it('tells whoever has the room of everybody open how many people are online', async () => {
  const { anna, about, join } = await conversationForTest('global')
  const counts = async () =>
    (await anna.heard()).filter(([name]) => name === 'global_chat:onlineCount').map(([, count]) => count)
  await anna.emit('global_chat:join', about)
  // Anna, and the three helpers who are always ready.
  expect(await counts()).toEqual([4])
  const [olga, tablet] = [await join('olga'), await join('olga')]
  expect(await counts()).toEqual([5])

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  tablet.leave()
  await anna.heard()
  vi.advanceTimersByTime(5000)
  expect(await counts()).toEqual([])
  olga.leave()
  await anna.heard()
  vi.advanceTimersByTime(5000)
  expect(await counts()).toEqual([4])
})

import { expect, it, onTestFinished, vi } from 'vitest'
import { idOf } from '../demo'
import { serviceForTest } from '../testing'
import { conversationForTest } from './testing'

it('opens the chat of a request once it has a helper, and one direct chat for two people', async () => {
  const { join } = await serviceForTest()
  const [anna, igor, olga] = [await join('anna'), await join('igor'), await join('olga')]
  const [open] = (await olga.call('GET', '/help-requests/my')).body.data
  const early = await olga.call('GET', `/chats/help-request/${open.id}`)
  expect([early.status, early.body.error]).toEqual([400, 'Private chat requires an accepted helper'])

  const [finished] = (await anna.call('GET', '/help-requests/my')).body.data
  const { data } = (await igor.call('GET', `/chats/help-request/${finished.id}`)).body
  const participants = [anna, igor].map(({ id }) => ({ id }))
  expect(data).toMatchObject({ helpRequest: { id: finished.id }, participants, isPinned: false })
  expect((await olga.call('GET', `/chats/help-request/${finished.id}`)).status).toBe(403)
  const { messages, ...chat } = data
  const direct = await igor.call('GET', `/chats/${data.id}/direct`)
  expect(direct.body).toEqual({ success: true, chat, messages, otherUser: data.participants[0] })

  const { chatId } = (await anna.call('POST', '/chats', { participantId: igor.id })).body
  expect((await igor.call('POST', '/chats', { participantId: anna.id })).body.chatId).toBe(chatId)
  expect((await anna.call('POST', '/chats', { participantId: anna.id })).status).toBe(400)
  const { targets } = (await igor.call('GET', '/chats/forward-targets')).body.data
  expect(targets).toMatchObject([
    { kind: 'direct', chatId, participantId: anna.id, title: 'Анна Соколова' },
    { kind: 'city', participantId: null, title: 'Калининград' },
    { kind: 'city', title: 'Зеленоградск' },
    { kind: 'global', title: 'Общий чат' },
  ])
})

it('puts a chat away for one person until somebody writes again', async () => {
  const { anna, dmitry, chat, id, say } = await conversationForTest()
  const first = await say(dmitry, 'Привет')
  const row = async () =>
    (await anna.call('GET', '/chats/direct')).body.data.find((row: { id: string }) => row.id === id)
  const unread = async () => (await anna.call('GET', '/chats/unread-count')).body.data.unread_count
  expect(await row()).toMatchObject({ unread_count: 1, isPinned: false, lastMessage: { id: first.id } })
  await anna.call('POST', `${chat}/pin`)
  expect([(await row()).isPinned, await unread()]).toEqual([true, 1])

  await anna.call('DELETE', chat)
  expect([await row(), await unread()]).toEqual([undefined, 0])
  expect((await dmitry.call('GET', '/chats/direct')).body.data).toHaveLength(1)
  await say(dmitry, 'Ты где?')
  expect(await row()).toMatchObject({ unread_count: 1, isPinned: true })
  expect((await anna.call('GET', `${chat}/messages`)).body.data).toHaveLength(2)
})

it('tells when the other one was there', async () => {
  const { anna, dmitry, chat, id } = await conversationForTest()
  const { chatId } = (await anna.call('POST', '/chats', { participantId: idOf('pavel') })).body
  expect((await anna.call('GET', `/chats/${chatId}/visit`)).body.partnerVisit).toBeNull()
  await dmitry.call('POST', `${chat}/visit`, {})
  const { partnerVisit } = (await anna.call('POST', `${chat}/visit`, {})).body
  expect(partnerVisit).toEqual({ chatId: id, partnerId: dmitry.id, lastVisitedAt: expect.any(String) })
  expect(await anna.heard()).toEqual([['chat:partnerVisit', partnerVisit]])
})

it('writes down what a voice message says, in a little while', async () => {
  const { anna, chat, messages, say, state } = await conversationForTest()
  const { id: photo } = await say(anna, { image_url: '/media/1', thumbnail_url: '/media/2' })
  const gallery = await anna.call('GET', `${chat}/media?type=images`)
  expect(gallery.body.data).toMatchObject([{ id: photo, image_url: '/media/1', thumbnail_url: '/media/2' }])
  expect((await anna.call('POST', `${messages}/${photo}/transcript`)).status).toBe(404)

  const voice = [...state.uploads.values()].find(({ spoken }) => spoken)!
  const { id } = await say(anna, { voice_url: `/media/${voice.id}` })
  const transcript = async (method: string) =>
    (await anna.call(method, `${messages}/${id}/transcript`)).body.transcript
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  expect(await transcript('POST')).toEqual({ status: 'pending', text: null, errorCode: null })
  vi.advanceTimersByTime(3000)
  expect(await transcript('GET')).toMatchObject({ status: 'done', text: voice.spoken })
})

it('offers sentences for each role, and looks at one page of the internet', async () => {
  const { join } = await serviceForTest()
  const anna = await join('anna')
  const own = { role: 'helper', message_text: 'Еду с компрессором' }
  const added = (await anna.call('POST', '/smart/quick-messages', own)).body.data
  const { data } = (await anna.call('GET', '/smart/quick-messages?role=helper')).body
  expect([data.length, data[0], data.at(-1)]).toMatchObject([6, { is_system: true, icon: '🚗' }, added])
  expect(added).toMatchObject({ ...own, icon: '💬', is_system: false })

  const urls = ['https://news.invalid/most', 'https://other.invalid/']
  const previews = (await anna.call('POST', '/utils/link-previews', { urls })).body.data
  expect(previews).toMatchObject([{ title: 'Мост откроют в пятницу' }, { url: urls[1], error: 'NOT_FOUND' }])
})

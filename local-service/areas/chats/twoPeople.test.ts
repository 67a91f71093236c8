import { expect, it } from 'vitest'
import { idOf } from '../../demo'
import { serviceForTest } from '../../testing'

it('opens the chat of a request once it has a helper, and one direct chat for two people', async () => {
  const { join } = await serviceForTest()
  const [anna, igor, olga] = [await join('anna'), await join('igor'), await join('olga')]
  const [open] = (await olga.call('GET', '/help-requests/my')).body.data
  const early = await olga.call('GET', `/chats/help-request/${open.id}`)
  expect([early.status, early.body.error]).toEqual([400, 'Private chat requires an accepted helper'])

  const [finished] = (await anna.call('GET', '/help-requests/my')).body.data
  const chat = (await igor.call('GET', `/chats/help-request/${finished.id}`)).body.data
  expect(chat).toMatchObject({
    messages: expect.any(Array),
    helpRequest: { id: finished.id },
    participants: [anna, igor].map(({ id }) => ({ id })),
  })
  expect((await olga.call('GET', `/chats/help-request/${finished.id}`)).status).toBe(403)

  const { chatId } = (await anna.call('POST', '/chats', { participantId: idOf('igor') })).body
  expect((await igor.call('POST', '/chats', { participantId: idOf('anna') })).body.chatId).toBe(chatId)
  expect((await anna.call('POST', '/chats', { participantId: anna.id })).status).toBe(400)
  const { targets } = (await igor.call('GET', '/chats/forward-targets')).body.data
  expect(targets).toMatchObject([{ kind: 'direct', chatId, participantId: anna.id, title: 'Анна Соколова' }])
})

import { idOf } from '../../local-service/demo'
import { chatOf } from './chat/chatSteps'
import { connected } from './connected'
import { expect, test } from './fixtures'
import { deliverPush, shownNotices, withPushes } from './pushSteps'
import { askForHelp, findHelper, take } from './requestSteps'
import { workerReady } from './workerReady'

test.use(withPushes)

test('what has been read on another device is no news on this one', async ({
  page: phone,
  signIn,
  openAs,
  service,
}) => {
  await service.reset('demo')
  const { requestId } = await findHelper(service)
  await signIn(phone, 'anna')
  await phone.goto('/dashboard')
  await workerReady(phone)
  await connected(service, 'anna')

  const { chats } = await service.state()
  const { id } = chats.find(({ help_request_id }) => help_request_id === requestId)!
  const withOlga = await chatOf(service, 'anna', 'olga')
  await take(service, 'igor', `/chats/${id}/messages`, { content: 'Вы забыли ключ' })
  await deliverPush(phone, { type: 'new_message', request_id: requestId })
  await deliverPush(phone, { type: 'new_message', chat_id: withOlga })
  const told = async () => (await shownNotices(phone)).map(({ tag }) => tag)
  await expect.poll(told).toHaveLength(2)

  const laptop = await openAs('anna', `/chat/${requestId}`)
  await expect(laptop.getByText('Вы забыли ключ')).toBeVisible()
  await expect.poll(told).toEqual([`new_message-${withOlga}`])

  const { notifications } = await service.state()
  const { id: notification_id, type } = notifications.find(
    ({ user_id, is_read }) => user_id === idOf('anna') && !is_read,
  )!
  await deliverPush(phone, { type, notification_id })
  expect(await told()).toContain(`${type}-${notification_id}`)
  await take(service, 'anna', '/notifications/read-all', {}, 'PUT')

  // The same while the application is closed: it learns of it from its lists.
  await phone.goto('about:blank')
  await laptop.goto(`/direct-chat/${withOlga}`)
  await expect
    .poll(async () => {
      const { messages } = await service.state()
      return messages.every(({ chat_id, status }) => chat_id !== withOlga || status === 'read')
    })
    .toBe(true)
  await phone.goto('/my-chats')
  await expect.poll(told).toEqual([])
})

test('a call for help leaves the phone once somebody else has come, and the others stay', async ({
  page: phone,
  signIn,
  service,
}) => {
  const { requestId: settled } = await findHelper(service)
  const open = await askForHelp(service, 'dmitry')
  await signIn(phone, 'olga')
  await phone.goto('/friends')
  await workerReady(phone)
  for (const request_id of [settled, open]) await deliverPush(phone, { type: 'help_request_new', request_id })
  await deliverPush(phone, { type: 'private_request', request_id: settled })
  const told = async () => (await shownNotices(phone)).map(({ tag }) => tag).sort()
  expect(await told()).toHaveLength(3)

  await phone.goto('/dashboard')
  await expect.poll(told).toEqual([`help_request_new-${open}`, `private_request-${settled}`])
})

import { expect, test } from '../fixtures'
import { bothConnected, dial, hearsTheOther, watchMedia } from './callSteps'

test.use({ permissions: ['microphone', 'camera'] })

test('after a talk it stands in both people’s chats as one that was heard', async ({
  page: anna,
  signIn,
  openAs,
  service,
}) => {
  await service.reset('demo')
  await watchMedia(anna.context())
  await signIn(anna, 'anna')
  await anna.goto('/my-chats')
  const igor = await openAs('igor', '/my-chats')
  await bothConnected(service, 'anna', 'igor')

  await dial(anna, 'igor')
  await igor.getByRole('button', { name: 'Ответить на звонок' }).click()
  await hearsTheOther(anna)
  await anna.getByRole('button', { name: 'Завершить звонок' }).click()

  await expect(anna.getByText(/^↗️ Исходящий голосовой звонок · \d:\d\d$/)).toBeVisible()
  await expect(igor.getByText(/^↙️ Входящий голосовой звонок · \d:\d\d$/)).toBeVisible()
})

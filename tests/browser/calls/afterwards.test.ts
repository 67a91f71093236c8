import { expect } from '../fixtures'
import { dial, hearsTheOther, key, test } from './callSteps'

test('after a talk it stands in both people’s chats as one that was heard', async ({
  openReachable,
  service,
}) => {
  await service.reset('demo')
  const anna = await openReachable('anna', '/my-chats')
  const igor = await openReachable('igor', '/my-chats')

  await dial(anna, 'igor')
  await key(igor, 'Ответить на').click()
  await hearsTheOther(anna)
  await key(anna, 'Завершить').click()

  await expect(anna.getByText(/^↗️ Исходящий голосовой звонок · \d:\d\d$/)).toBeVisible()
  await expect(igor.getByText(/^↙️ Входящий голосовой звонок · \d:\d\d$/)).toBeVisible()
})

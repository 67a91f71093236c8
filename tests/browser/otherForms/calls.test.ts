import { hangUp, isOver, hearsTheOther, key, test } from '../calls/callSteps'
import { expect } from '../fixtures'
import { findHelper } from '../requestSteps'

test('who waits calls the helper from their chat, whichever way the service words its replies', async ({
  openReachable,
  service,
}) => {
  const { requestId } = await findHelper(service)
  await service.answerOtherwise()
  const anna = await openReachable('anna', `/chat/${requestId}`)
  const igor = await openReachable('igor', `/chat/${requestId}`)
  await expect(anna.getByRole('heading', { name: 'Игорь Мельников' })).toBeVisible()
  await expect(igor.getByRole('heading', { name: 'Анна Соколова' })).toBeVisible()

  await anna.getByRole('button', { name: 'Голосовой звонок' }).click()
  await key(igor, 'Ответить на').click()
  for (const page of [anna, igor]) {
    await hearsTheOther(page)
    // Without these, people in different networks would not hear each other.
    const { iceServers } = await page.evaluate(() => lines.at(-1)!.getConfiguration())
    expect(iceServers).toEqual([expect.objectContaining({ urls: ['stun:localhost:3478'] })])
  }

  await hangUp(igor)
  await isOver(anna, igor)
})

import { expect } from '../fixtures'
import { hangUp, received, talk, test } from './callSteps'

test('who shows the other something during a call has talked, as both chats say afterwards', async ({
  service,
  openReachable,
}) => {
  await service.reset('demo')
  const anna = await openReachable('anna', '/my-chats')
  const igor = await openReachable('igor', '/my-chats')
  await talk(anna, igor)

  await anna.getByRole('button', { name: 'Включить камеру' }).click()
  await expect.poll(async () => (await received(igor)).pictures).toBeGreaterThan(0)
  const picture = igor.locator('video').first()
  const shown = (await picture.elementHandle())!
  await hangUp(anna)

  await expect(anna.getByText(/^Исходящий .* · \d:\d\d$/)).toBeVisible()
  await expect(igor.getByText(/^Входящий .* · \d:\d\d$/)).toBeVisible()
  await expect(picture).toBeHidden()
  // A stream that is still shown somewhere would keep the whole call in memory.
  expect(await shown.evaluate((video: HTMLVideoElement) => video.srcObject)).toBeNull()
})

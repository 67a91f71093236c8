import { expect, test } from '../fixtures'
import { bothConnected, dial, hearsTheOther, openDevices, watchMedia } from './callSteps'

test.use({ permissions: ['microphone', 'camera'] })

test('somebody calls, both hear each other, and afterwards nothing listens any more', async ({
  page: anna,
  signIn,
  openAs,
  service,
}) => {
  await watchMedia(anna.context())
  await signIn(anna, 'anna')
  await anna.goto('/')
  const igor = await openAs('igor')
  await watchMedia(igor.context())
  await igor.reload()
  await bothConnected(service, 'anna', 'igor')

  await dial(anna, 'igor')
  await igor.getByRole('button', { name: 'Ответить на звонок' }).click()
  for (const page of [anna, igor]) await hearsTheOther(page)

  await igor.getByRole('button', { name: 'Завершить звонок' }).click()
  await expect(anna.getByRole('button', { name: 'Завершить звонок' })).toBeHidden()
  for (const page of [anna, igor]) expect(await openDevices(page)).toEqual([])
})

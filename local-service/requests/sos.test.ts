/*
 * Sends one SOS from Igor with a radius of 1.5 km and checks both ends: the reply counts one
 * helper, Dmitry gets the notification with the message as its body, and Igor and Sergey hear
 * nothing.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

it('calls the ready helpers around, but not who asks', async () => {
  const { join } = await serviceForTest()
  const [igor, dmitry, sergey] = [await join('igor'), await join('dmitry'), await join('sergey')]
  const where = { latitude: 54.713, longitude: 20.506, message: 'Авария, нужна помощь' }

  expect((await igor.call('POST', '/sos', { ...where, radius: 1.5 })).body).toEqual({
    success: true,
    notified: 1,
  })

  const alert = { type: 'sos_alert', title: 'Сигнал SOS', body: where.message, data: {} }
  const heard = await dmitry.heard()
  expect(heard.filter(([name]) => name === 'notification')).toMatchObject([['notification', alert]])
  expect([await igor.heard(), await sergey.heard()]).toEqual([[], []])
})

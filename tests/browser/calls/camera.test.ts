import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { expect } from '../fixtures'
import { dial, hearsTheOther, key, seesTheOther, talk, test } from './callSteps'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const readsThatItIsOff = (page: Page) => page.getByText('Камера собеседника выключена')

/** From now on the browser answers like this to whoever wants such a device. */
const refuse = (page: Page, kind: 'audio' | 'video', error: string | null) =>
  page.evaluate(
    ([kind, error]) => {
      const devices = navigator.mediaDevices
      const getUserMedia = MediaDevices.prototype.getUserMedia
      devices.getUserMedia = async wanted => {
        if (error && wanted?.[kind]) throw new DOMException('Refused', error)
        const stream = await getUserMedia.call(devices, wanted)
        captured.push(...stream.getTracks())
        return stream
      }
    },
    [kind, error] as const,
  )

/** As a browser tells that a device has gone. */
const unplug = (page: Page, kind: 'audio' | 'video') =>
  page.evaluate(kind => {
    for (const track of captured.filter(track => track.kind === kind && track.readyState === 'live')) {
      track.stop()
      track.dispatchEvent(new Event('ended'))
    }
  }, kind)

test('a call by voice becomes one by video, and each camera goes off and on', async ({ anna, igor }) => {
  await talk(anna, igor)

  await press(anna, 'Включить камеру')
  await seesTheOther(igor)
  await press(igor, 'Включить камеру')
  await seesTheOther(anna)

  await press(anna, 'Выключить камеру')
  await expect(readsThatItIsOff(igor)).toBeVisible()
  await seesTheOther(anna)
  await press(anna, 'Включить камеру')
  await expect(readsThatItIsOff(igor)).toBeHidden()
})

test('who has turned their camera off on another device isn’t seen, but heard once they turn the microphone on', async ({
  anna,
  openReachable,
  service,
}) => {
  await service.change('users', idOf('igor'), { default_mic_enabled: false })
  const igor = await openReachable('igor')
  await service.change('users', idOf('igor'), { default_camera_enabled: false })
  const asked = igor.waitForResponse('**/auth/me')
  const tellWhatIsOff = await service.fault({ path: '/api/v1/auth/me', hold: true })
  const connect = await service.fault({ path: '/api/v1/calls/*/sdp', hold: true, times: 0 })
  await dial(anna, 'igor', 'video')
  await key(igor, 'Ответить на').click()
  await press(igor, 'Включить микрофон')
  await tellWhatIsOff()
  await asked
  await connect()
  await expect(readsThatItIsOff(anna)).toBeVisible()
  await expect(igor.getByRole('button', { name: 'Выключить микрофон' })).toBeVisible()
})

test('without a camera one can talk and see the other, and turn it on as soon as it is there', async ({
  anna,
  igor,
}) => {
  await refuse(anna, 'video', 'NotReadableError')
  await dial(anna, 'igor', 'video')
  await key(igor, 'Ответить на').click()
  await expect(anna.getByText('Камера занята другой программой.')).toBeVisible()
  await seesTheOther(anna)
  await hearsTheOther(igor)

  await refuse(anna, 'video', null)
  await press(anna, 'Включить камеру')
  await seesTheOther(igor)

  await unplug(anna, 'video')
  await expect(anna.getByText('Камера отключилась.')).toBeVisible()
  await expect(readsThatItIsOff(igor)).toBeVisible()
})

test('who loses the microphone is heard through another one as soon as there is any', async ({
  anna,
  igor,
}) => {
  await talk(anna, igor)

  await refuse(anna, 'audio', 'NotFoundError')
  await unplug(anna, 'audio')
  const warning = anna.getByText('собеседник вас не слышит')
  await expect(warning).toBeVisible()

  await refuse(anna, 'audio', null)
  await anna.evaluate(() => navigator.mediaDevices.dispatchEvent(new Event('devicechange')))
  await expect(warning).toBeHidden()
  await hearsTheOther(igor)
})

test('after a telephone call in between both hear each other again', async ({ anna, igor }) => {
  await talk(anna, igor)

  const tellMicrophone = (event: string) =>
    anna.evaluate(
      event => captured.find(track => track.kind === 'audio')!.dispatchEvent(new Event(event)),
      event,
    )
  await tellMicrophone('mute')
  await anna.evaluate(() => document.querySelector<HTMLAudioElement>('.call-screen audio')!.pause())
  const warning = anna.getByText('собеседник вас не слышит')
  await expect(warning).toBeVisible()

  await tellMicrophone('unmute')
  await expect(warning).toBeHidden()
  await expect(anna.locator('.call-screen audio')).toHaveJSProperty('paused', false)
  for (const page of [anna, igor]) await hearsTheOther(page)
})

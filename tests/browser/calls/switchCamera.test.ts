import config from '../../../playwright.config'
import { expect } from '../fixtures'
import { dial, key, seesTheOther, test } from './callSteps'

const { args = [], ...options } = config.use!.launchOptions!
test.use({
  launchOptions: { ...options, args: [...args, '--use-fake-device-for-media-stream=device-count=3'] },
})

test('the next camera takes over, also where only one can be open, and the old one stays when it can’t', async ({
  anna,
  igor,
}) => {
  const camera = () =>
    anna.evaluate(() =>
      captured
        .filter(({ kind, readyState }) => kind === 'video' && readyState === 'live')
        .map(({ label }) => label)
        .join(),
    )
  const change = () => anna.getByRole('button', { name: 'Переключить камеру' }).click()

  await dial(anna, 'igor', 'video')
  await key(igor, 'Ответить на').click()
  await seesTheOther(igor)
  expect(await camera()).toBe('fake_device_0')

  // The second one of the browser gives no picture.
  await change()
  await expect.poll(camera).toBe('fake_device_1')

  await anna.evaluate(() => {
    const devices = navigator.mediaDevices
    const getUserMedia = devices.getUserMedia.bind(devices)
    devices.getUserMedia = async wanted => {
      const isOpen = captured.some(({ kind, readyState }) => kind === 'video' && readyState === 'live')
      if (isOpen) throw new DOMException('Only one at a time', 'NotReadableError')
      return getUserMedia(wanted)
    }
  })
  await change()
  await expect.poll(camera).toBe('fake_device_2')
  await seesTheOther(igor)

  await anna.evaluate(async () => {
    const running = captured.at(-1)!.getSettings().deviceId
    const devices = navigator.mediaDevices
    const getUserMedia = devices.getUserMedia.bind(devices)
    devices.getUserMedia = async wanted => {
      const { deviceId } = wanted!.video as MediaTrackConstraints
      if ((deviceId as ConstrainDOMStringParameters).exact !== running)
        throw new DOMException('Broken', 'NotReadableError')
      return getUserMedia(wanted)
    }
  })
  const before = await anna.evaluate(() => captured.length)
  await change()
  await expect.poll(() => anna.evaluate(() => captured.length)).toBeGreaterThan(before)
  expect(await camera()).toBe('fake_device_2')
  await seesTheOther(igor)
})

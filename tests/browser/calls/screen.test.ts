import type { Page } from '@playwright/test'
import { chatOf } from '../chat/chatSteps'
import { putFinger } from '../finger'
import { expect } from '../fixtures'
import { stopTime } from '../letPass'
import { dial, hearsTheOther, key, talk, test } from './callSteps'

test.beforeEach(({ service }) => service.reset('demo'))

test(
  'a call comes while somebody writes: it is answered and ended by keys, and the writing goes on',
  { tag: '@desktop' },
  async ({ anna, openReachable, service }) => {
    const igor = await openReachable('igor', `/direct-chat/${await chatOf(service, 'anna', 'igor')}`)
    const message = igor.getByRole('textbox', { name: 'Сообщение' })
    await message.fill('Я уже под')

    await dial(anna, 'igor')
    const ringing = igor.getByRole('alertdialog', { name: 'Входящий звонок: Анна Соколова' })
    await expect(ringing).toBeFocused()
    for (const pressed of ['Enter', 'Space', 'Escape']) await igor.keyboard.press(pressed)
    await expect(ringing, 'no key was meant for it').toBeVisible()
    await igor.keyboard.press('Shift+Tab')
    await expect(key(igor, 'Ответить на')).toBeFocused()
    await igor.keyboard.press('Enter')
    await hearsTheOther(igor)

    await igor.keyboard.press('KeyM')
    await expect(igor.getByRole('button', { name: 'Включить микрофон' })).toBeVisible()
    await igor.keyboard.press('Escape')
    await expect(message).toBeFocused()
    await expect(message).toHaveValue('Я уже под')
  },
)

test('a call rings over an open dialog, and not for the fingers that were pressing there', async ({
  anna,
  openReachable,
}) => {
  const igor = await openReachable('igor', '/my-chats', device => device.clock.install())
  await igor.getByRole('button', { name: 'Действия с чатом: Анна Соколова' }).tap()
  await igor.getByRole('button', { name: 'Удалить', exact: true }).tap()
  const dialog = igor.getByRole('dialog')
  const { width, height } = igor.viewportSize()!
  const finger = await putFinger(igor, width - 60, height - 60)

  await stopTime(igor)
  await dial(anna, 'igor')
  await expect(key(igor, 'Ответить на')).toBeVisible()
  await finger.lift()
  await igor.clock.runFor(300)
  await igor.touchscreen.tap(width - 60, height - 60)
  await igor.clock.resume()
  await igor.evaluate(() =>
    window.dispatchEvent(new CustomEvent('kivrel:overlay-back', { cancelable: true })),
  )
  await key(igor, 'Отклонить').tap()
  await expect(key(igor, 'Отклонить')).toBeHidden()
  await expect(dialog).toBeVisible()
})

test('who watches a film over the whole screen sees who calls, and answers only then', async ({
  anna,
  openReachable,
}) => {
  const igor = await openReachable('igor', '/', device => device.clock.install())
  await igor.evaluate(async () => {
    await document.querySelector('main')!.requestFullscreen()
    // As on a slow phone.
    const exit = document.exitFullscreen.bind(document)
    document.exitFullscreen = () => new Promise(resolve => setTimeout(resolve, 1000)).then(exit)
  })
  await stopTime(igor)
  await dial(anna, 'igor')
  const ringing = igor.getByRole('alertdialog')
  await expect(ringing).toBeVisible()
  await igor.clock.runFor(1000)
  await expect(ringing, 'no key is meant for the film').toBeFocused()
  await igor.touchscreen.tap(60, igor.viewportSize()!.height - 60)
  await igor.clock.resume()
  await key(igor, 'Ответить на').click()
  await hearsTheOther(igor)
})

test('the own picture is moved to a corner and swapped with the large one', async ({ anna, igor }) => {
  await talk(anna, igor, 'video')

  const small = anna.getByRole('button', { name: 'Поменять видео местами' })
  const place = async () => (await small.boundingBox())!
  const { x, y } = await place()
  await drag(anna, { x: x + 20, y: y + 20 }, { x: 50, y: 110 })
  await expect.poll(place).toMatchObject({ x: 16, y: 80 })

  const ownPicture = anna.locator('video.is-mirrored')
  const width = async () => (await ownPicture.boundingBox())!.width
  expect(await width()).toBeLessThan(200)
  await small.dblclick()
  await expect.poll(width).toBe(anna.viewportSize()!.width)
})

test('a film of the news doesn’t talk into a call', async ({ anna, openReachable }) => {
  const igor = await openReachable('igor', '/dashboard?article=1')
  const film = igor.getByRole('dialog').locator('video')
  await film.evaluate((video: HTMLVideoElement) => {
    video.loop = true
    return video.play()
  })
  await dial(anna, 'igor')
  await expect(film).toHaveJSProperty('paused', true)
})

async function drag(page: Page, from: { x: number; y: number }, to: { x: number; y: number }) {
  await page.mouse.move(from.x, from.y)
  await page.mouse.down()
  await page.mouse.move(to.x, to.y, { steps: 5 })
  await page.mouse.up()
}

import type { Page } from '@playwright/test'
import { putFinger } from '../finger'
import { expect, test } from '../fixtures'
import { stopTime } from '../letPass'
import { openKeyboard } from '../phoneKeyboard'
import type { TestService } from '../service'
import { chatOf } from './chatSteps'

const field = (page: Page) => page.getByRole('textbox', { name: 'Сообщение' })
const microphone = (page: Page) => page.getByRole('button', { name: 'Удерживайте для записи' })
/** The voice messages that the service has: below each it offers the text. */
const recordings = (page: Page) => page.getByRole('log').getByRole('button', { name: 'Текст' })

/** Where Anna and Igor talk. */
const directChat = async (service: TestService) => `/direct-chat/${await chatOf(service, 'anna', 'igor')}`
test.beforeEach(({ service }) => service.reset('demo'))

async function holdMicrophone(page: Page) {
  const { x, y } = (await microphone(page).boundingBox())!
  return putFinger(page, x + 20, y + 20)
}

test.describe('with a microphone', () => {
  test.use({ permissions: ['microphone'] })

  test('a voice message is recorded under a finger, which can also slide away from it', async ({
    page,
    service,
    signIn,
    openAs,
  }) => {
    const chat = await directChat(service)
    await signIn(page, 'igor')
    await page.goto(chat)
    const anna = await openAs('anna', chat)

    await field(page).tap()
    let finger = await holdMicrophone(page)
    await expect(page.getByRole('timer')).toHaveText('0:01')
    await finger.slideLeft(100)
    await expect(page.getByText('Отпустите для отмены')).toBeVisible()
    await finger.lift()
    await expect(field(page)).toBeFocused()

    finger = await holdMicrophone(page)
    await expect(page.getByRole('timer')).toHaveText('0:01')
    await finger.slideLeft(30)
    await finger.lift()
    await expect(recordings(anna)).toHaveCount(1)
    await recordings(anna).click()
    await expect(anna.getByText('Речь не распознана')).toBeVisible()
    // The phone's keyboard stays, and the message that was given up never comes.
    await expect(field(page)).toBeFocused()
    await expect(recordings(page)).toHaveCount(1)
  })

  test('a voice message is recorded from one press to the next, also by keys @desktop', async ({
    page,
    service,
    signIn,
  }) => {
    await signIn(page, 'igor')
    await page.goto(await directChat(service))
    await microphone(page).press('Enter')
    await expect(page.getByRole('timer')).toBeVisible()
    await page.getByRole('button', { name: 'Отменить запись' }).press('Enter')
    await expect(field(page)).toBeFocused()
    await microphone(page).press('Enter')
    await expect(page.getByRole('timer')).toBeVisible()
    await page.getByRole('button', { name: 'Отправить' }).press('Enter')
    await expect(recordings(page)).toHaveCount(1)
  })
})

test('a word that the keyboard still composes is sent whole, and the field stays ready', async ({
  page,
  service,
  signIn,
}) => {
  await signIn(page, 'igor')
  await page.goto(await directChat(service))
  await field(page).tap()
  const keyboard = await page.context().newCDPSession(page)
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })

  await compose('Еду')
  await page.getByRole('button', { name: 'Отправить сообщение' }).tap()
  await expect(page.getByRole('log').getByText('Еду', { exact: true })).toBeVisible()
  await expect(field(page)).toHaveValue('')
  await expect(field(page)).toBeFocused()

  await compose('Минут')
  await keyboard.send('Input.insertText', { text: 'Минут' })
  await page.keyboard.press('Shift+Enter')
  await compose('десять')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('log').getByText('Минут\nдесять')).toBeVisible()
  await expect(field(page)).toHaveValue('')
})

test('a phone that drops the page loses no half-written word', async ({ page, service, signIn }) => {
  await signIn(page, 'igor')
  await page.goto(await directChat(service))
  await field(page).fill('Я за мостом, у серого')
  await page.reload()
  await expect(field(page)).toHaveValue('Я за мостом, у серого')
})

test('a menu that falls as the keyboard goes takes no press for what stood there', async ({
  page,
  service,
  signIn,
}) => {
  await page.clock.install()
  await signIn(page, 'igor')
  await page.goto(await directChat(service))
  await field(page).tap()
  await openKeyboard(page, 300)
  await page.getByRole('button', { name: 'Меню чата' }).tap()
  const menu = page.getByRole('menu')
  await expect(menu).toHaveCSS('transform', 'none')
  const profile = menu.getByRole('menuitem', { name: 'Профиль' })
  const { x, y } = (await profile.boundingBox())!
  await stopTime(page)
  await openKeyboard(page, 0)
  // "Видеозвонок" is there by now.
  await page.touchscreen.tap(x + 20, y + 20)
  await page.clock.resume()
  await profile.tap()
  await expect(page).toHaveURL(/\/user\//)
})

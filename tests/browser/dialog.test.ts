import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { stopTime } from './letPass'
import { openKeyboard } from './phoneKeyboard'
import { findHelper } from './requestSteps'

test.use({ client: 'parts' })

/** Opens the kit's dialogs from their buttons, as a person does. */
async function openKit(page: Page) {
  await page.goto('/kit')
  const heading = page.getByRole('heading', { name: 'Floating', exact: true })
  const part = page.locator('.kit-group.light', { has: heading })
  return (name: string) => part.getByRole('button', { name, exact: true })
}

/** Where presses arrive from now on. */
const watchPresses = (page: Page) =>
  page.evaluateHandle(() => {
    const places: string[] = []
    const isInSheet = ({ target }: Event) => (target as Element).closest('.overlay')
    addEventListener('click', event => void places.push(isInSheet(event) ? 'sheet' : 'page'))
    return places
  })

/** What the back button of the device does first; whether something took it. */
const goBack = (page: Page) =>
  page.evaluate(() => !window.dispatchEvent(new CustomEvent('kivrel:overlay-back', { cancelable: true })))

test(
  'the focus goes into a dialog, stays inside both ways and returns',
  { tag: '@desktop' },
  async ({ page }) => {
    const opener = (await openKit(page))('Вопрос')
    await opener.press('Enter')
    const dialog = page.getByRole('dialog', { name: 'Удалить этот чат?' })
    const cancel = dialog.getByRole('button', { name: 'Отмена' })
    const remove = dialog.getByRole('button', { name: 'Удалить' })
    await expect(dialog).toHaveAccessibleDescription(/^Переписка исчезнет/)
    await expect(cancel).toBeFocused()

    await page.keyboard.press('Shift+Tab')
    await expect(remove).toBeFocused()
    await page.keyboard.press('Tab')
    await expect(cancel).toBeFocused()

    await cancel.press('Enter')
    await expect(opener).toBeFocused()
    await expect(dialog).toBeHidden()
  },
)

test('a dialog that takes the place of another returns the focus to where the first was opened', async ({
  page,
}) => {
  const button = await openKit(page)
  await button('Вопрос').click()
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Отмена' })).toBeFocused()
  await button('Форма').dispatchEvent('click')
  const comment = page.getByRole('textbox', { name: 'Как вам помогли?' })
  await expect(comment).toBeFocused()
  await page.getByRole('dialog').getByRole('button', { name: 'Отправить' }).click()
  await expect(comment, 'which has to be mended').toBeFocused()
  await page.keyboard.press('Escape')
  await expect(button('Вопрос')).toBeFocused()
})

test('when a step has taken its own button away, the focus is on the heading', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const page = await openAs('anna', `/my-requests?request=${requestId}`)
  for (const step of [
    ['Завершить', 'Да, завершить'],
    ['Оценить', 'Оценка 5 из 5', 'Отправить'],
    ['Оплатить по СБП', 'Перевёл, подтвердить'],
  ]) {
    for (const name of step) await page.getByRole('button', { name, exact: true }).click()
    await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
  }
})

test('a second quick press on what closes a sheet does not reach the page below, and the next one does', async ({
  page,
}) => {
  await page.clock.install()
  for (const reducedMotion of ['no-preference', 'reduce'] as const) {
    await page.emulateMedia({ reducedMotion })
    await (await openKit(page))('Вопрос').click()
    const cancel = page.getByRole('dialog').getByRole('button', { name: 'Отмена' })
    await expect(cancel).toBeFocused()
    await expect(cancel).toBeInViewport({ ratio: 1 })
    const { x, y } = (await cancel.boundingBox())!
    const reached = await watchPresses(page)
    // Each counts as a press of its own for the browser, as it does for slower fingers.
    const press = () => page.mouse.click(x + 10, y + 10)

    await stopTime(page)
    await press()
    await press()
    await page.clock.runFor(400)
    await expect(cancel).toBeHidden()
    await press()
    expect(await reached.jsonValue()).toEqual(['sheet'])
    await page.clock.runFor(200)
    await press()
    expect(await reached.jsonValue()).toEqual(['sheet', 'page'])
    await page.clock.resume()
  }
})

test('a press that urges a slow sheet to close does not reach the page below', async ({ page }) => {
  await page.clock.install()
  await (await openKit(page))('Вопрос с работой').click()
  const finish = page.getByRole('dialog').getByRole('button', { name: 'Да, завершить' })
  await expect(finish).toBeInViewport({ ratio: 1 })
  await stopTime(page)
  const { x, y } = (await finish.boundingBox())!
  const reached = await watchPresses(page)
  const press = () => page.mouse.click(x + 10, y + 10)
  await press()
  await page.clock.runFor(2400) // of which the work takes 2000
  await expect(page.getByRole('dialog')).toBeHidden()
  await press()
  expect(await reached.jsonValue()).toEqual(['sheet'])
})

test('whoever presses too early as the keyboard comes keeps it', async ({ page }) => {
  await (await openKit(page))('Форма').tap()
  const comment = page.getByRole('textbox', { name: 'Как вам помогли?' })
  await comment.hover({ trial: true }) // until it stands still
  await openKeyboard(page, 300)
  const { x, y } = (await comment.boundingBox())!
  await page.touchscreen.tap(x + 20, y + 20)
  await expect(comment).toBeFocused()
})

test('back and Escape close only the topmost dialog', async ({ page }) => {
  await (await openKit(page))('Вопрос').click()
  const first = page.getByRole('dialog', { name: 'Удалить этот чат?' })
  const second = page.getByRole('dialog', { name: 'Точно удалить?' })

  for (const closeTopmost of [() => goBack(page), () => page.keyboard.press('Escape')]) {
    await first.getByRole('button', { name: 'Удалить' }).click()
    await expect(second.getByRole('button', { name: 'Закрыть' })).toBeInViewport({ ratio: 1 })
    await closeTopmost()
    await expect(second).toBeHidden()
    await expect(first).toBeVisible()
  }

  expect(await goBack(page)).toBe(true)
  await expect(first).toBeHidden()
  expect(await goBack(page)).toBe(false)
})

test('a busy dialog stays until its work is done', async ({ page }) => {
  await page.clock.install()
  const opener = (await openKit(page))('Вопрос с работой')
  await opener.click()
  const dialog = page.getByRole('dialog', { name: 'Завершить эту заявку?' })
  await dialog.getByRole('button', { name: 'Да, завершить' }).click()
  await expect(dialog.getByRole('button', { name: 'Завершаем…' })).toBeVisible()

  await page.keyboard.press('Escape')
  await page.mouse.click(5, 5)
  expect(await goBack(page)).toBe(true)
  await expect(dialog.getByRole('button', { name: 'Закрыть' })).toBeDisabled()
  await expect(dialog).toHaveAttribute('aria-busy', 'true')

  await page.clock.fastForward(2000)
  await expect(dialog).toBeHidden()
  await expect(opener).toBeFocused()
})

test('the press that opens a dialog does not answer it', { tag: '@desktop' }, async ({ page }) => {
  const opener = (await openKit(page))('Вопрос')
  await opener.dblclick()
  const dialog = page.getByRole('dialog', { name: 'Удалить этот чат?' })
  const cancel = dialog.getByRole('button', { name: 'Отмена' })
  await expect(cancel).toBeFocused()
  await cancel.click()
  await expect(dialog).toBeHidden()
})

test('the page behind holds still while the text of a dialog scrolls', async ({ page }) => {
  const opener = (await openKit(page))('Длинный текст')
  await opener.click()
  const dialog = page.getByRole('dialog')
  const done = dialog.getByRole('button', { name: 'Понятно' })
  const offset = () => page.evaluate(() => scrollY)
  const before = await offset()

  await dialog.hover()
  await page.mouse.wheel(0, 10_000)
  await expect(dialog.getByText(/^12\./)).toBeInViewport()
  await page.mouse.wheel(0, 10_000)
  await page.mouse.move(5, 5)
  await page.mouse.wheel(0, 500)
  await expect(done).toBeInViewport({ ratio: 1 })
  await page.mouse.click(5, 5)
  await expect(dialog).toBeHidden()
  expect(await offset()).toBe(before)

  await page.mouse.wheel(0, 100)
  await expect.poll(offset).toBeGreaterThan(before)
})

import type { Page } from '@playwright/test'
import { putFinger } from '../finger'
import { expect, test } from '../fixtures'

test.beforeEach(({ signIn, page }) => signIn(page, 'anna'))

const menu = (page: Page) => page.getByRole('dialog', { name: 'Советский проспект, 43, Калининград' })
const button = (page: Page, name: string) => page.getByRole('button', { name })

/** Whether something open has taken the back action. */
const goBack = (page: Page) =>
  page.evaluate(() => !dispatchEvent(new CustomEvent('kivrel:overlay-back', { cancelable: true })))

/** A finger that rests on the map for `ms`. */
async function press(page: Page, ms: number) {
  const { x, y } = (await page.locator('#osm-map').boundingBox())!
  const finger = await putFinger(page, x + 60, y + 360)
  await page.waitForTimeout(ms)
  await finger.lift()
}

test('a place that is pressed long tells what can be done there, also by mouse and keyboard', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.goto('/map')
  await expect(button(page, 'Приблизить')).toBeVisible()

  await press(page, 300)
  await press(page, 900)
  await button(page, 'Копировать координаты').tap()
  await expect(page.getByText('Координаты скопированы!')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(/^54\.\d{6}, 20\.\d{6}$/)

  const map = page.locator('#osm-map')
  await map.click({ button: 'right', position: { x: 80, y: 120 } })
  await expect(menu(page)).toBeVisible()
  expect(await goBack(page)).toBe(true)
  await expect(menu(page)).toBeHidden()
  await expect(map).toBeFocused()

  await page.keyboard.press('Enter')
  await page.keyboard.press('Tab')
  await expect(button(page, 'Проложить маршрут')).toBeFocused()
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  const google = page.getByRole('dialog', { name: 'Построить маршрут' }).getByRole('link', { name: 'Google' })
  await expect(google).toHaveAttribute('href', /destination=54\.7[01]\d+,20\.51/)
  await page.keyboard.press('Escape')
  await expect(map).toBeFocused()

  await page.keyboard.press('Enter')
  await button(page, 'Добавить событие').last().press('Enter')
  const report = page.getByRole('dialog', { name: 'Сообщить о событии' })
  await expect(report).toContainText('Ленинский проспект, 30')

  // Where a place is asked for, a slow finger answers like a quick one. The map moves up as the notice leaves.
  await expect(page.getByText('Координаты скопированы!')).toBeHidden()
  await button(page, 'Сбросить').tap()
  await button(page, 'Выбрать на карте').tap()
  await expect(page.getByText('Нажмите на карту')).toBeVisible()
  await expect(report, 'and the dialog has gone').toHaveCount(0)
  await press(page, 900)
  await expect(report).toContainText('проспект Мира, 26')
})

test('the jams come and go without moving the map, and abroad with their level', async ({ page }) => {
  const begin = (lat: number, lon: number) =>
    page.addInitScript(view => localStorage.setItem('osm_state', view), `{"center":[${lat},${lon}],"zoom":6}`)
  const zoom = () => page.evaluate(() => (JSON.parse(localStorage.osm_state) as { zoom: number }).zoom)
  const traffic = page.getByRole('button', { name: /^Показать пробки/ })

  await begin(54.71, 20.51)
  await page.goto('/map')
  await traffic.click()
  await expect(traffic).toHaveAttribute('aria-pressed', 'true')
  const jams = page.waitForResponse(/traffic\/1\.1\/tiles/)
  await button(page, 'Приблизить').click()
  await expect.poll(zoom).toBe(7)
  await button(page, 'Приблизить').click()
  await jams
  await expect(page.locator('canvas.leaflet-tile-loaded').first()).toBeVisible()
  await traffic.click()
  await expect(page.locator('canvas.leaflet-tile')).toHaveCount(0)
  expect(await zoom()).toBe(8)

  await begin(54.35, 18.64)
  await page.reload()
  await traffic.click()
  await expect(traffic).toHaveText('5')
  await expect(traffic).toHaveAccessibleName(/5 из 10, Умеренные пробки/)
})

test('jams that stay on are those of now, and on a bad line nobody loses them meanwhile', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/traffic\/1\.1\/tiles/, /API request failed/) // what was under way while the time leaps
  await page.clock.install()
  await page.goto('/map')
  await button(page, 'Показать пробки').click()
  await expect(page.locator('canvas.leaflet-tile-loaded').first()).toBeVisible()
  await expect(page.locator('canvas.leaflet-tile:not(.leaflet-tile-loaded)')).toHaveCount(0)
  /** How much there is to see in each of them. */
  const jams = () =>
    page
      .locator('canvas.leaflet-tile')
      .evaluateAll(tiles => tiles.map(tile => (tile as HTMLCanvasElement).toDataURL().length))
  const shown = await jams()
  expect(new Set(shown).size).toBeGreaterThan(1)

  const isOfNow = (url: string) =>
    Number(/traffic\/1\.1\/tiles.*tm=(\d+)/.exec(url)?.[1]) > Date.now() / 1000 + 14 * 60
  const findLine = await service.fault({ path: '/traffic/1.1/tiles', status: 503, times: 0 })
  const asked = page.waitForResponse(response => isOfNow(response.url()))
  await page.clock.fastForward('16:00')
  expect((await asked).status()).toBe(503)
  expect(await jams()).toEqual(shown)
  await findLine()
  const renewed = page.waitForResponse(response => isOfNow(response.url()) && response.ok())
  await page.clock.fastForward('01:00')
  await renewed
})

test('ten quick presses show testers what the device says, while the map stays in use', async ({ page }) => {
  await page.goto('/map')
  const traffic = button(page, 'Показать пробки')
  await traffic.evaluate((element: HTMLElement) => Array.from({ length: 10 }, () => element.click()))
  const panel = page.getByRole('dialog', { name: 'Диагностика геолокации' })
  await expect(panel).toContainText('Режим браузера')
  await expect(traffic).toHaveAttribute('aria-pressed', 'false')
  await button(page, 'Приблизить').click()
  expect(await goBack(page)).toBe(true)
  await expect(panel).toBeHidden()
})

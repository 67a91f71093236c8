import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { askForHelp } from '../requestSteps'
import { arriveAt, guidance, pressPlace, routeOf, type Point } from './mapSteps'

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.7104, longitude: 20.5101, accuracy: 8 },
})

/** Drives along a way, in steps that a car can make within a second. */
async function drive(page: Page, [first, ...corners]: Point[]) {
  let from = first!
  for (const to of corners) {
    for (let step = 1; step <= 5; step++) {
      const [latitude, longitude] = [0, 1].map(axis => from[axis]! + ((to[axis]! - from[axis]!) * step) / 5)
      await page.context().setGeolocation({ latitude: latitude!, longitude: longitude!, accuracy: 8 })
      await page.evaluate(() => new Promise(resolve => setTimeout(resolve, 100)))
    }
    from = to
  }
}

test('Igor is guided from a long press to the destination, also after a reload on the way @desktop', async ({
  page,
  signIn,
}) => {
  await page.clock.install()
  await signIn(page, 'igor')
  await page.goto('/map')
  await pressPlace(page, { x: 120, y: 560 })
  await page.getByRole('button', { name: 'Проложить маршрут' }).click()
  await page.getByRole('button', { name: 'Поехали!' }).click()
  await expect(guidance(page)).toContainText(/Поверните/)

  const { geometry: way } = await routeOf(page)
  const [street, turn, end] = way.slice(-3) as [Point, Point, Point]
  const beforeTurn: Point = [(street[0] + 9 * turn[0]) / 10, (street[1] + 9 * turn[1]) / 10]
  await drive(page, [...way.slice(0, -2), beforeTurn])
  await page.reload()
  await expect(guidance(page)).toContainText(/Поверните/)
  await expect(guidance(page).getByRole('img', { name: 'Нужные полосы' })).toBeVisible()
  await drive(page, [beforeTurn, turn])
  const arrival = page.getByRole('dialog', { name: 'Вы на месте!' })
  await arriveAt(page, end, arrival)
  await arrival.getByRole('button').click()
  await expect(guidance(page)).toBeHidden()
})

test('Igor is guided on when his clock, which was fast, is put right on the way, also after a reload', async ({
  page,
  signIn,
}) => {
  await page.clock.install({ time: Date.now() + 3 * 3_600_000 })
  await signIn(page, 'igor', { expiresIn: 86_400 })
  await page.goto('/map')
  await pressPlace(page, { x: 120, y: 560 })
  await page.getByRole('button', { name: 'Проложить маршрут' }).click()
  await page.getByRole('button', { name: 'Поехали!' }).click()
  await expect(guidance(page)).toContainText('Кленовая')

  await page.clock.setSystemTime(Date.now())
  const { geometry: way } = await routeOf(page)
  await drive(page, way.slice(0, -2))
  await expect(guidance(page)).toContainText('Поверните направо')
  await page.reload()
  await expect(guidance(page)).toContainText('Поверните направо')
})

/** Takes the map that turns from a page: there the one of pictures guides. */
const withoutGraphicsCard = (page: Page) =>
  page.addInitScript(() => {
    const { prototype } = HTMLCanvasElement
    prototype.getContext = new Proxy(prototype.getContext, {
      apply: (get, canvas, asked) => (asked[0] === 'webgl2' ? null : Reflect.apply(get, canvas, asked)),
    })
  })

test('Igor takes the way that he has pressed on the map, and ends the drive on second thoughts', async ({
  page,
  signIn,
  service,
}) => {
  await withoutGraphicsCard(page)
  await askForHelp(service, 'anna')
  const annasSign = page.getByRole('button', { name: /^Аккумулятор/ })
  await signIn(page, 'igor')
  await page.goto('/map?navq=Советский проспект, 43')
  await page.getByRole('button', { name: 'Советский проспект, 43' }).click()
  await expect(page.getByRole('radio')).toHaveCount(3)
  // Nothing lies on any of them.
  for (const way of [0, 1, 2]) {
    await page.locator('.way-time').nth(way).click()
    await expect(page.getByRole('radio').nth(way)).toBeChecked()
  }
  await expect(annasSign).toBeHidden()
  await page.getByRole('button', { name: 'Поехали' }).click()
  await expect(guidance(page)).toContainText(/Поверните/)
  expect((await routeOf(page)).id).toBe(2)

  const zoom = () => page.evaluate(() => JSON.parse(localStorage.osm_state).zoom)
  await expect.poll(zoom, 'as near as drivers need it').toBe(17)
  await page.getByRole('button', { name: 'Обзор' }).click()
  await expect.poll(zoom).toBeLessThan(17)
  await page.setViewportSize({ width: 844, height: 390 })
  for (const end of [/^Вы здесь/, /^Финиш/]) {
    await expect(page.getByRole('button', { name: end })).toBeInViewport({ ratio: 0.9 })
  }

  const close = page.getByRole('button', { name: 'Закрыть' })
  await close.click()
  await page.getByRole('button', { name: 'Продолжить' }).click()
  await expect(guidance(page)).toBeVisible()
  await close.click()
  await page.getByRole('button', { name: 'Завершить' }).click()
  await expect(guidance(page)).toBeHidden()
  await expect(annasSign).toBeVisible()
  await page.reload()
  await expect(page.getByRole('button', { name: /^Вы здесь/ })).toBeVisible()
  await expect(guidance(page)).toBeHidden()
})

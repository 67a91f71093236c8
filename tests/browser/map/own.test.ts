import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { pretendToBeAPhone } from '../nativeShell'
import { mapAtRest, pressPlace } from './mapSteps'

const home = { latitude: 54.75, longitude: 20.48, accuracy: 12 }

test.beforeEach(({ page, signIn }) => signIn(page, 'anna'))

const point = (page: Page) => page.getByRole('button', { name: /^(Вы здесь!|Примерное местоположение)/ })

/** The map moves for a second at most. */
const soon = <Value>(look: () => Promise<Value>) => expect.poll(look, { intervals: [100] })

/** How far the person's point is from the middle of the map, in pixels. */
async function offCentre(page: Page) {
  const [map, own] = await Promise.all([page.locator('#osm-map').boundingBox(), point(page).boundingBox()])
  const middle = ({ x, y, width, height }: NonNullable<typeof map>) =>
    [x + width / 2, y + height / 2] as const
  const [[x, y], [left, top]] = [middle(map!), middle(own!)]
  return Math.hypot(x - left, y - top)
}

test('the map says why it doesn’t know a place, and what to do', async ({ page, context }) => {
  await page.goto('/map')
  await page.getByRole('button', { name: 'Нет доступа к месту' }).click()
  await expect(page.getByRole('alert')).toContainText('Нажмите значок слева от адреса сайта')

  await context.setGeolocation(null)
  await context.grantPermissions(['geolocation'])
  await page.getByRole('button', { name: 'Место не определено' }).click()
  await expect(page.getByRole('alert')).toContainText('Проверьте, включена ли геолокация')

  await context.setGeolocation({ ...home, accuracy: 3000 })
  await point(page).press('Enter')
  const card = page.getByRole('region', { name: 'Примерное местоположение' })
  await expect(card).toContainText(/3.*км.*Дождитесь более точного сигнала/)
})

test('the map goes to the person at first, and with them once they ask for it', async ({ page, context }) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation(home)
  await page.goto('/map')
  await mapAtRest(page)
  expect(await offCentre(page)).toBeLessThan(2)

  const map = page.locator('#osm-map')
  const drag = () =>
    map.dragTo(map, { sourcePosition: { x: 50, y: 300 }, targetPosition: { x: 150, y: 200 } })
  await drag()
  const away = await offCentre(page)
  expect(away).toBeGreaterThan(50)
  await page.reload()
  await soon(() => offCentre(page)).toBeCloseTo(away, -1)

  const ahead = home.latitude + 0.001
  const top = async () => (await point(page).boundingBox())!.y
  const openMenu = () => pressPlace(page, { x: 100, y: 300 })
  for (const holdStill of [drag, openMenu]) {
    await page.getByRole('button', { name: 'Определить моё местоположение' }).click()
    await soon(() => offCentre(page)).toBeLessThan(2)
    await context.setGeolocation({ ...home, latitude: ahead })
    await soon(() => page.evaluate(() => JSON.parse(localStorage.osm_state).center[0])).toBeCloseTo(ahead, 4)
    await soon(() => offCentre(page)).toBeLessThan(2)

    await holdStill()
    const before = await top()
    await context.setGeolocation(home)
    // As far as those 111 metres are on the map, so the map itself has stayed.
    await soon(async () => (await top()) - before).toBeCloseTo(161, -1)
  }
  await page.keyboard.press('Escape')

  await point(page).press('Enter')
  await expect(page.getByRole('region', { name: 'Вы здесь!' })).toBeVisible()
  // Whatever moves the map ends with it.
  await map.press('-')
  await page.getByRole('link', { name: 'Чаты' }).click()
  await expect(page).toHaveURL(/chats/)
  await page.goBack()
  await expect(point(page)).toBeInViewport()
})

test('a helper under one’s own point can be reached', async ({ page, context }) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 54.713, longitude: 20.506, accuracy: 12 })
  await page.goto('/map')
  await point(page).press('Enter')
  await page.getByRole('button', { name: 'Показать', exact: true }).click()
  await expect(page.getByRole('region', { name: 'Помощник Игорь, онлайн' })).toBeFocused()
  await expect(page.getByRole('region', { name: 'Вы здесь!' })).toBeHidden()
})

test('a phone leads to its settings, and shows what it measures after that', async ({
  page,
  context,
  service,
  allowErrors,
}) => {
  allowErrors(/socket\.io/)
  const refused = { code: 'location_permission_denied' }
  const settings = { success: true }
  await pretendToBeAPhone(context, service, {
    SmartLocation: { getLocation: refused, openBackgroundLocationSettings: settings },
  })
  await page.goto('/map')
  await page.getByRole('button', { name: 'Нет доступа к месту' }).click()
  await page.getByRole('button', { name: 'Открыть настройки' }).click()
  const calls = await page.evaluate(() => nativeCalls.map(([operation]) => operation))
  expect(calls).toContain('SmartLocation.openBackgroundLocationSettings')

  await page.evaluate(fix => tellNative('SmartLocation.location', { ...fix, timestamp: Date.now() }), {
    ...home,
    source: 'gps',
    confidence: 92,
  })
  await point(page).press('Enter')
  await expect(page.getByRole('region', { name: 'Вы здесь!' })).toContainText('GPS-сигнал')
})

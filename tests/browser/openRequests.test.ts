import type { Locator, Page } from '@playwright/test'
import { connected } from './connected'
import { expect, test } from './fixtures'
import { askForHelp, offerHelp, take } from './requestSteps'

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.7265, longitude: 20.4871, accuracy: 12 },
})

test('of a thousand people who need help all are listed, the nearest first and few at a time', async ({
  openAs,
  service,
}) => {
  await askForHelp(service, 'anna')
  const page = await openAs('igor', '/favorites')
  await page.route('**/api/v1/help-requests?*', async route => {
    const reply = (await (await route.fetch()).json()) as { data: [{ latitude: number }] }
    const [request] = reply.data
    const data = Array.from({ length: 1000 }, (_, i) => ({
      ...request,
      id: crypto.randomUUID(),
      latitude: request.latitude + (999 - i) / 100,
    }))
    await route.fulfill({ json: { ...reply, data, count: data.length } })
  })
  await page.getByRole('link', { name: 'Карта' }).click()
  await expect(page.getByText('ближайшая в 1,5 км')).toBeVisible()
  const opener = page.getByRole('button', { name: 'Показать активные заявки: 1000' })
  const { rows, most } = await opener.evaluate(async (opener: HTMLElement) => {
    const countRows = () => document.querySelectorAll('a[href^="/responses/"]').length
    let [rows, most] = [0, 0]
    opener.click()
    while (rows < 1000) {
      await new Promise(requestAnimationFrame)
      document.querySelector('#map-requests-panel')?.scrollTo(0, 1_000_000)
      const now = countRows()
      most = Math.max(most, now - rows)
      rows = now
    }
    return { rows, most }
  })
  expect(rows).toBe(1000)
  expect(most, 'new rows between two pictures').toBeLessThanOrEqual(50)
})

test('who needs help is found from the list, and the way back closes it first @desktop', async ({
  openAs,
  service,
}) => {
  const requestId = await askForHelp(service, 'anna')
  const page = await openAs('igor', '/map')
  const list = page.getByRole('region', { name: 'Активные заявки' })
  const isPhone = page.viewportSize()!.width < 768
  if (isPhone) {
    const opener = page.getByRole('button', { name: 'Показать активные заявки: 1' })
    await opener.click()
    await expect(list.getByRole('heading')).toBeFocused()
    await page.evaluate(() => dispatchEvent(new CustomEvent('kivrel:overlay-back', { cancelable: true })))
    await expect(opener).toBeFocused()
    await opener.click()
  }
  await expect(list).toContainText('1 рядом с вами')
  // On a phone the list covers the keys of the map.
  await expect(page.getByRole('button', { name: 'Приблизить' })).toBeVisible({ visible: !isPhone })
  await list.getByRole('button', { name: 'Сел аккумулятор' }).click()
  if (!isPhone) {
    const card = page.locator('#osm-map').getByRole('region', { name: /Аккумулятор/ })
    await card.getByRole('button', { name: 'Подробнее и откликнуться' }).click()
  }
  await expect(page).toHaveURL(`/responses/${requestId}`)
})

test('whoever is near hears of a new request and offers help with one press', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/400|API request failed/)
  const page = await openAs('igor', '/map')
  // The live connection may still be on its way.
  await expect(page.getByText('Нет заявок поблизости')).toBeVisible()
  await askForHelp(service, 'anna')
  const dialog = page.getByRole('alertdialog', { name: 'Сел аккумулятор' })
  await expect(dialog).toContainText('2,4 км')
  await service.fault({ method: 'POST', path: '/api/v1/requests/*/responses', status: 400 })
  await dialog.getByRole('button', { name: 'Принять' }).click()
  await expect(page.getByText('Не удалось отправить отклик')).toBeVisible()
  await dialog.getByRole('button', { name: 'Принять' }).click()
  await expect(page.getByText('Ожидайте ответа от автора заявки')).toBeVisible()
  await expect(dialog).toBeHidden()
  expect((await service.state()).responses).toMatchObject([{ message: 'Я рядом, могу помочь!' }])
})

test('nobody is called to a request that has found its helper, or is called off before its turn', async ({
  openAs,
  service,
}) => {
  const page = await openAs('igor', '/map')
  await expect(page.getByText('Нет заявок поблизости')).toBeVisible()
  const requestId = await askForHelp(service, 'anna')
  const dialog = page.getByRole('alertdialog', { name: 'Сел аккумулятор' })
  await expect(dialog).toContainText('Анна Соколова')
  const second = await askForHelp(service, 'olga')
  const responseId = await offerHelp(service, 'sergey', requestId)
  await take(service, 'olga', `/help-requests/${second}/cancel`, { reason: 'Завелась сама' })
  await take(service, 'anna', `/responses/${responseId}/accept`)
  await expect(page.getByText('Заявка уже не активна. Отклики закрыты.')).toBeVisible()
  await expect(dialog).toBeHidden()
})

/** Whoever is guided sees where to turn, also on a small phone and on one that lies on its side. */
async function expectTurnInSight(page: Page, dialog: Locator) {
  await expect(dialog).toBeVisible()
  const turn = page.getByRole('heading', { name: /^Поверните/ })
  for (const [width, height] of [
    [320, 568],
    [844, 390],
  ] as const) {
    await page.setViewportSize({ width, height })
    const isCovered = async () => {
      const [words, request] = [(await turn.boundingBox())!, (await dialog.boundingBox())!]
      return words.y + words.height > request.y && words.x + words.width > request.x
    }
    await expect.poll(isCovered, `${width} × ${height}`).toBe(false)
  }
}

test('whoever drives home learns of a new request, an offer, and at once that they were chosen', async ({
  openAs,
  service,
}) => {
  const page = await openAs('igor', '/map?lat=54.75&lng=20.6&nav=1')
  await expect(page.getByRole('heading', { name: /^Поверните/ })).toBeVisible()
  await connected(service, 'igor')
  const requestId = await askForHelp(service, 'anna')
  await expectTurnInSight(page, page.getByRole('alertdialog'))
  const offer = await offerHelp(service, 'igor', requestId)
  await take(service, 'anna', `/responses/${offer}/accept`)
  await expectTurnInSight(page, page.getByRole('dialog', { name: 'Ваш отклик принят!' }))
  await page.getByRole('button', { name: 'Позже' }).click()
  await offerHelp(service, 'olga', await askForHelp(service, 'igor'))
  await expectTurnInSight(page, page.getByRole('dialog', { name: 'Новый отклик!' }))
})

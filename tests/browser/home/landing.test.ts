import { expect, test } from '../fixtures'

test('a visitor reads what Kivrel is, asks for more, and joins @desktop', async ({ page, service }) => {
  await service.reset('demo')
  await page.goto('/')
  await page.getByRole('link', { name: 'Открыть живую карту' }).click()
  const liveMap = page.getByRole('heading', { name: 'Живая карта помощи' })
  await expect(liveMap).toBeInViewport()
  await expect(liveMap).toBeFocused()
  await expect(page.getByText('Готовы помочь сейчас: 3')).toBeVisible()

  const step = page.getByRole('button', { name: /Получите отклики/ })
  await step.click()
  const about = page.getByRole('dialog', { name: 'Получите отклики' })
  await expect(about).toContainText('Шаг 2 из 3')
  await page.keyboard.press('Escape')
  await expect(about).toBeHidden()
  await expect(step).toBeFocused()

  await page.getByRole('button', { name: 'Колесо', exact: true }).click()
  const help = page.getByRole('dialog', { name: 'Колесо' })
  await expect(help).toContainText('Ремонт небольшого прокола')
  await help.getByRole('link', { name: 'Создать заявку' }).click()
  await expect(page).toHaveURL('/register')
})

test('figures that nobody knows are not made up', async ({ page, service, allowErrors }) => {
  allowErrors(/500/, /API request failed/)
  await service.reset('demo')
  const mend = await service.fault({ path: '/api/v1/stats/public', times: 0, status: 500, body: {} })
  await page.goto('/')
  const figures = page.getByRole('region', { name: 'Текущая статистика Kivrel' })
  await expect(figures.getByRole('alert')).toContainText('временно недоступны')
  await expect(figures.getByText('—')).toHaveCount(4)
  await expect(page.getByText('Сообщество водителей по всей России').first()).toBeVisible()

  await mend()
  await figures.getByRole('button', { name: 'Повторить' }).click()
  await expect(figures).toContainText(/3\s*Помощников онлайн/)
  await expect(figures).toContainText(/6\s*Водителей в сообществе/)
  await expect(figures.getByRole('alert')).toBeHidden()
})

test('nothing moves while the page arrives, however large the figures are', async ({ page, service }) => {
  const figures = {
    totalUsers: 1_234_567,
    helpersOnline: 12_345,
    activeRequests: 0,
    completedHelps: 9_876_543,
  }
  const body = { success: true, ...figures }
  await service.fault({ path: '/api/v1/stats/public', times: 0, delayMs: 1000, status: 200, body })
  await page.setViewportSize({ width: 360, height: 740 })
  await page.addInitScript(() => {
    const moved: unknown[] = []
    Object.assign(window, { moved })
    new PerformanceObserver(list => moved.push(...list.getEntries().map(entry => entry.toJSON()))).observe({
      type: 'layout-shift',
      buffered: true,
    })
  })
  await page.goto('/')
  await page.getByRole('link', { name: 'Политика конфиденциальности' }).scrollIntoViewIfNeeded()
  await expect(page.getByText('Готовы помочь сейчас: 12 345')).toBeAttached()
  expect(await page.evaluate('moved')).toEqual([])
  const total = page.getByText('9 876 543').first()
  await total.scrollIntoViewIfNeeded()
  await expect(total).toBeInViewport({ ratio: 1 })
})

test('a reload finds the place where somebody was reading', async ({ page }) => {
  await page.goto('/')
  const end = page.getByRole('link', { name: 'Политика конфиденциальности' })
  await end.scrollIntoViewIfNeeded()
  await page.reload()
  await expect(end).toBeInViewport()
})

test('that place is also found when it comes slowly', async ({ page }) => {
  await page.clock.install()
  await page.goto('/')
  const end = page.getByRole('link', { name: 'Политика конфиденциальности' })
  await end.scrollIntoViewIfNeeded()

  let bring = () => {}
  const isThere = new Promise<void>(resolve => (bring = resolve))
  await page.route(/HomeSections.*js/, async route => {
    await isThere
    await route.continue()
  })
  const asked = page.waitForRequest(/HomeSections.*js/)
  await page.reload()
  await asked
  await page.clock.fastForward(5000)
  bring()
  await expect(end).toBeInViewport()
})

import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'
import type { TestService } from '../service'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.713, longitude: 20.506 } })

async function open(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/fingerprint-map')
}

/** Whether the map shows the place where a marker stands; on a phone it may have been scrolled away itself. */
function isOnMap(marker: Element) {
  const { x, y } = marker.getBoundingClientRect()
  const map = marker.closest('.street-map')!.getBoundingClientRect()
  return map.left < x && x < map.right && map.top < y && y < map.bottom
}

test('an operator follows a helper who drives, whose marker stays under the pointer @desktop', async ({
  page,
  service,
  openAs,
  isMobile,
}) => {
  // So low that the map reaches beyond it: a press that scrolled would come to nothing.
  if (isMobile) await page.setViewportSize({ width: 390, height: 500 })
  await open(page, service)
  await expect(page.getByText('Live подключён')).toBeVisible()
  const igor = page.getByRole('button', { name: 'Игорь Мельников' })
  await igor.click()
  await page.getByRole('button', { name: 'Следить за перемещением' }).click()
  const marker = await igor.elementHandle()

  const phone = await openAs('igor')
  const details = page.locator('.radio-known')
  await expect(details.getByText(/^54\.713000, 20\.506000 · web/)).toBeVisible()
  await phone.context().setGeolocation({ latitude: 54.75, longitude: 20.6 })
  await expect(details.getByText('54.750000, 20.600000', { exact: true })).toBeVisible()
  await expect.poll(() => igor.evaluate(isOnMap)).toBe(true)
  expect(await igor.evaluate((now, before) => now === before, marker)).toBe(true)

  const { id, hidden } = await service.user('sergey')
  await service.change('users', id, { hidden: { ...hidden, warning_points: 30 } })
  await page.getByRole('button', { name: 'Обновить' }).first().click()
  await expect(page.getByRole('button', { name: /Сергей .* подозрительная/ })).toBeAttached()
})

test('one source that fails leaves the others on the map, which the keyboard reaches, too', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 500/)
  await service.reset('demo')
  const end = await service.fault({ path: '/api/v1/wifi-fingerprint/map', status: 500, times: 9 })
  await signInAdmin(page, service)
  await page.goto('/admin/fingerprint-map')
  const failure = page.getByRole('alert').filter({ hasText: 'Часть данных карты недоступна' })
  await expect(failure).toContainText('Точки Wi-Fi:')
  await expect(failure).not.toContainText('Сотовые вышки')
  const cells = page.getByRole('button', { name: /^Сотовые вышки: / }).first()
  await expect(cells).toBeAttached()

  await end()
  await service.forgetReceived()
  await failure.getByRole('button', { name: 'Повторить' }).click()
  await expect(failure).toBeHidden()
  await expect(page.getByRole('button', { name: 'Wi-Fi-сети (241)' })).toBeVisible()
  expect(await service.countReceived({ path: '/api/v1/cell-fingerprint/map' })).toBe(0)

  const anchor = page.getByRole('button', { name: /^Wi-Fi-отпечаток: / }).first()
  await expect(async () => {
    await page
      .getByRole('button', { name: /^Точки Wi-Fi: / })
      .first()
      .press('Space', { timeout: 1000 })
    await expect(anchor).toBeAttached({ timeout: 1000 })
  }).toPass()
  await anchor.press('Enter')
  await expect(page.getByRole('heading', { name: 'Точка Wi-Fi' })).toBeInViewport()
})

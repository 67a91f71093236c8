import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'
import type { TestService } from '../service'

async function open(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/fingerprint-map')
}

/** Sends positions as the phone of a helper on the way does. */
async function drive(service: TestService, latitude: number, longitude: number, changes: object = {}) {
  const { accessToken } = await service.session('igor')
  const reply = await fetch(`${service.origin}/api/v1/location/update`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${accessToken}` },
    body: JSON.stringify({ latitude, longitude, source: 'gps', ...changes }),
  })
  expect(reply.ok).toBe(true)
}

/** Whether the map shows the place where a marker stands; on a phone it may have been scrolled away itself. */
function isOnMap(marker: Element) {
  const { x, y } = marker.getBoundingClientRect()
  const map = marker.closest('.street-map')!.getBoundingClientRect()
  return map.left < x && x < map.right && map.top < y && y < map.bottom
}

test('an operator follows a helper, whose marker stays under the pointer while it moves @desktop', async ({
  page,
  service,
}) => {
  await open(page, service)
  await expect(page.getByText('Live подключён')).toBeVisible()
  const igor = page.getByRole('button', { name: 'Игорь Мельников' })
  await igor.click()
  await page.getByRole('button', { name: 'Следить за перемещением' }).click()
  const marker = await igor.elementHandle()

  await drive(service, 54.75, 20.6, { speed: 20 })
  const details = page.locator('.radio-known')
  await expect(details.getByText('54.750000, 20.600000', { exact: true })).toBeVisible()
  await expect(details.getByText('72.0 км/ч')).toBeVisible()
  await expect(details.getByText('54.750000, 20.600000 · gps')).toBeVisible()
  await expect.poll(() => igor.evaluate(isOnMap)).toBe(true)
  expect(await igor.evaluate((now, before) => now === before, marker)).toBe(true)

  await drive(service, 10, 10, { isSpoofed: true })
  await page.getByRole('button', { name: 'Обновить' }).first().click()
  await expect(page.getByRole('button', { name: /Игорь .* подозрительная/ })).toBeAttached()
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

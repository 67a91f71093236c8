import type { Locator, Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'
import type { TestService } from '../service'

const rollback = '/api/v1/admin/fingerprints/rollback'
const layer = (page: Page, name: string) => page.getByRole('button', { name })

async function openOutliers(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/fingerprint-map')
  const outliers = page.getByRole('region', { name: 'Точки вне России' })
  await outliers.getByRole('button', { name: 'Точки вне России' }).click()
  await expect(outliers.getByRole('listitem')).toHaveCount(3)
  return outliers
}

/** Presses as often as it takes, but not too soon after each other. */
const pressUntil = (button: Locator, result: Locator) =>
  expect(async () => {
    if (!(await result.isVisible())) await button.click()
    await expect(result).toBeVisible({ timeout: 500 })
  }).toPass({ intervals: [1000] })

test('a wrong anchor is rolled back by two presses that were meant, and stays gone', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
  const outliers = await openOutliers(page, service)
  await outliers.getByRole('button', { name: '02:4B:56:10:00:F1' }).click()
  const marker = page.getByRole('button', { name: /Test$/ })
  await expect(marker).toBeVisible()

  const rollBack = page.getByRole('button', { name: /^(Откатить опору|Нажмите ещё раз)/ })
  await rollBack.dblclick()
  await expect(rollBack).toHaveText('Нажмите ещё раз для подтверждения')
  expect(await service.countReceived({ path: rollback })).toBe(0)
  await pressUntil(rollBack, page.getByText('Опора откатана'))

  for (const press of [undefined, 'Обновить']) {
    if (press) await page.getByRole('button', { name: press }).first().click()
    await expect(marker).toBeHidden()
    await expect(layer(page, 'Wi-Fi-сети (240)')).toBeVisible()
    await expect(outliers.getByRole('listitem')).toHaveCount(2)
  }

  // Its reply is lost: the screen looks for itself.
  await service.fault({ path: rollback, run: true, cut: true })
  await outliers.getByRole('button', { name: '310:91' }).click()
  await pressUntil(rollBack, layer(page, 'Сотовые вышки (41)'))
  await expect(rollBack).toBeHidden()
})

test('rolling all back says truly how many are gone after a lost reply, and goes on', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
  const outliers = await openOutliers(page, service)
  const all = outliers.getByRole('button', { name: /ткатить все/ })
  await all.focus()
  for (let held = 0; held < 20; held++) await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await expect(all).toHaveText('Точно откатить все (3)?')
  expect(await service.countReceived({ path: rollback })).toBe(0)

  await service.fault({ path: rollback, run: true, cut: true })
  await pressUntil(all, outliers.getByText('Остановлено. Откатано записей: 1.'))
  await expect(outliers.getByRole('listitem')).toHaveCount(2)
  await expect(layer(page, 'Wi-Fi-сети (240)')).toBeVisible()

  // One has no key by which the service would find it.
  await pressUntil(all, outliers.getByText('Откатано записей: 1.', { exact: true }))
  await expect(outliers.getByRole('listitem')).toHaveCount(1)
  await expect(layer(page, 'Сотовые вышки (41)')).toBeVisible()
})

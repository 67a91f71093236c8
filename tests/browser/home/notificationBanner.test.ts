/*
 * Checks the two ways out of the notification offer on the dashboard: the browser refuses, or the
 * person agrees. The first test works with the browser's own permission and changes it through the
 * context; the second replaces the permission inside the page and counts what reaches the service.
 * Both find the offer through the same locator.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { workerReady } from '../workerReady'

const offerOn = (page: Page) => page.getByRole('region', { name: 'Не пропустите важные уведомления!' })

test('new members are offered notifications; refused, they learn the way back @desktop', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  // This browser refuses whatever nobody has allowed it.
  await offerOn(page).getByRole('button', { name: 'Включить', exact: true }).click()
  const refused = page.getByRole('region', { name: 'Уведомления запрещены в настройках' })
  await expect(refused).toContainText(new URL(page.url()).host)
  await expect(refused.getByRole('button')).toHaveCount(1)
  await expect(refused.getByRole('button')).toBeFocused()

  // They take it, and come back.
  await context.grantPermissions(['notifications'])
  // Stands for the return to the tab: the notice has to go without a reload.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(refused).toBeHidden()
})

test.describe('where a worker runs', () => {
  test.use({ serviceWorkers: 'allow' })

  test('whoever agrees gets push messages, and nobody before', async ({ page, signIn, service }) => {
    // Has to come before the sign-in and goto, as it takes effect only in documents loaded later.
    // Each of them starts with 'default' again.
    await page.addInitScript(() => {
      let permission: NotificationPermission = 'default'
      Object.defineProperty(Notification, 'permission', { get: () => permission })
      Notification.requestPermission = async () => (permission = 'granted')
    })
    await signIn(page, 'anna')
    await page.goto('/dashboard')
    await workerReady(page)
    const registrations = () => service.countReceived({ method: 'POST', path: '/api/v1/users/fcm-token' })
    await expect(offerOn(page)).toBeVisible()
    expect(await registrations()).toBe(0)
    await offerOn(page).getByRole('button', { name: 'Включить', exact: true }).click()
    await expect(offerOn(page)).toBeHidden()
    // The offer may be gone before the token has arrived, so this count is polled.
    await expect.poll(registrations).toBeGreaterThan(0)
  })
})

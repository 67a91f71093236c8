import type * as notices from '../../src/shell/notices/responseNotices'
import type * as toasts from '../../src/shell/toasts/useToast'
import { putFinger } from './finger'
import { expect, test } from './fixtures'

test.use({ client: 'parts' })

test('on a small screen the banner hides neither a dialog nor the newest toast', async ({
  page,
  context,
  signIn,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED/)
  await page.setViewportSize({ width: 640, height: 360 })
  await signIn(page, 'anna')
  await page.goto('/legal')
  await page.getByRole('region', { name: 'Уведомления' }).waitFor({ state: 'attached' })
  await page.evaluate(async module => {
    const { showNewResponse } = (await import(module)) as typeof notices
    showNewResponse({ helperName: 'Ольга' })
  }, '/src/shell/notices/responseNotices.js')
  const dialog = page.getByRole('dialog')
  await expect(dialog).toBeVisible()
  await context.setOffline(true)
  await expect(page.getByRole('alert')).toBeVisible()
  await dialog.getByRole('heading').click({ trial: true })

  await page.evaluate(async module => {
    const { useToast } = (await import(module)) as typeof toasts
    for (const message of ['Первый', 'Второй', 'Третий', 'Четвёртый', 'Пятый']) useToast().info(message)
  }, '/src/shell/toasts/useToast.js')
  await expect(page.getByRole('status').filter({ hasText: 'Пятый' })).toBeInViewport({ ratio: 1 })
})

test('a toast goes with a finger, but stays after a short drag with the mouse', async ({ page }) => {
  await page.goto('/legal')
  await page.getByRole('region', { name: 'Уведомления' }).waitFor({ state: 'attached' })
  await page.evaluate(async module => {
    const { useToast } = (await import(module)) as typeof toasts
    useToast().addToast({ message: 'Отклик отправлен', duration: 0 })
  }, '/src/shell/toasts/useToast.js')
  const toast = page.getByRole('status').filter({ hasText: 'Отклик отправлен' })
  await expect(toast).toHaveCSS('opacity', '1')
  const { x, y } = (await toast.boundingBox())!

  await page.mouse.move(x + 200, y + 20)
  await page.mouse.down()
  await page.mouse.move(x + 160, y + 20, { steps: 5 })
  await expect.poll(async () => (await toast.boundingBox())!.x).toBe(x - 40)
  // Back again before it is let go, so that no speed makes it a flick.
  await page.mouse.move(x + 190, y + 20)
  await expect.poll(async () => (await toast.boundingBox())!.x).toBe(x - 10)
  await page.mouse.up()
  await expect.poll(async () => (await toast.boundingBox())!.x).toBe(x)

  const finger = await putFinger(page, x + 200, y + 20)
  await finger.slideLeft(60)
  await finger.lift()
  await expect(toast).toBeHidden()
})

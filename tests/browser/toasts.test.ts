import type * as notices from '../../src/shell/notices/responseNotices'
import type * as toasts from '../../src/shell/toasts/useToast'
import { putFinger } from './finger'
import { expect, test } from './fixtures'
import { openKeyboard } from './phoneKeyboard'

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
    const { openNewResponseDialog } = (await import(module)) as typeof notices
    openNewResponseDialog({ helperName: 'Ольга' })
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

test('on a small phone with large text each notice begins in sight and can be closed', async ({ page }) => {
  const device = await page.context().newCDPSession(page)
  await device.send('Page.setFontSizes', { fontSizes: { standard: 32 } })
  await page.setViewportSize({ width: 320, height: 568 })
  // A press on what still moves makes the driver of the browser scroll the notices by itself.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/legal')
  await page.getByRole('region', { name: 'Уведомления' }).waitFor({ state: 'attached' })
  const titles = ['Заявка не создана', 'Фото не отправлено', 'Звонок не состоялся']
  await page.evaluate(
    async ([module, titles]) => {
      const { useToast } = (await import(module)) as typeof toasts
      const message = 'Сервис не ответил. Проверьте, что с интернетом, и повторите, когда он появится. '
      for (const title of titles) useToast().error(message.repeat(2), title)
    },
    ['/src/shell/toasts/useToast.js', titles] as const,
  )
  for (const title of titles.reverse()) {
    const notice = page.getByRole('alert', { name: title })
    for (const covered of [0, 260]) {
      await openKeyboard(page, covered)
      await expect(notice.getByRole('heading')).toBeInViewport()
      await expect(notice.getByRole('button', { name: 'Закрыть' })).toBeInViewport({ ratio: 1 })
    }
    await notice.getByRole('button', { name: 'Закрыть' }).click()
    await expect(notice).toBeHidden()
  }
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

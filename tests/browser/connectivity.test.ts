import type * as notices from '../../src/shell/notices/responseNotices'
import type * as toasts from '../../src/shell/toasts/useToast'
import { expect, test } from './fixtures'
import { pretendToBeAPhone } from './nativeShell'

const HEALTH = '/api/v1/health'

test('the banner tells a missing network from a silent service and goes by itself', async ({
  page,
  context,
  service,
  allowErrors,
}) => {
  allowErrors(/503|ERR_INTERNET_DISCONNECTED/)
  const banner = page.getByRole('alert')
  await page.goto('/legal')
  // What accompanies the screens comes right after the first one.
  await expect(page.getByRole('region', { name: 'Уведомления' })).toBeAttached()
  await context.setOffline(true)
  await expect(banner).toContainText('Нет доступа к интернету')
  await page.getByRole('button', { name: 'Switch to English' }).click()
  await expect(banner).toContainText('No internet access')

  const recover = await service.fault({ path: HEALTH, times: 0, status: 503 })
  await context.setOffline(false)
  await expect(banner).toContainText('Kivrel server unavailable')
  await recover()
  await expect(banner).toBeHidden({ timeout: 10_000 })
})

test('behind a VPN that hides the service the settings of the phone are one press away', async ({
  page,
  context,
  service,
  allowErrors,
}) => {
  allowErrors(/503/)
  await pretendToBeAPhone(context, service, {
    NetworkStatus: { getStatus: { connected: true, connectionType: 'VPN' }, openVpnSettings: {} },
  })
  await service.fault({ path: HEALTH, times: 0, status: 503 })
  await page.goto('/legal')
  await page.getByRole('button', { name: 'Открыть настройки VPN' }).click()
  expect(await page.evaluate(() => nativeCalls.map(([operation]) => operation))).toContain(
    'NetworkStatus.openVpnSettings',
  )
})

test('on a small screen the banner hides neither a dialog nor the newest toast', async ({
  page,
  context,
  sources,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED/)
  await page.setViewportSize({ width: 640, height: 360 })
  await page.goto(`${sources}/legal`)
  await page.getByRole('region', { name: 'Уведомления' }).waitFor({ state: 'attached' })
  await page.evaluate(async module => {
    const { showNewResponse } = (await import(module)) as typeof notices
    showNewResponse({ helperName: 'Ольга' })
  }, '/src/shell/notices/responseNotices.ts')
  const dialog = page.getByRole('dialog')
  await expect(dialog).toBeVisible()
  await context.setOffline(true)
  await expect(page.getByRole('alert')).toBeVisible()
  await dialog.getByRole('heading').click({ trial: true })

  await page.evaluate(async module => {
    const { useToast } = (await import(module)) as typeof toasts
    for (const message of ['Первый', 'Второй', 'Третий', 'Четвёртый', 'Пятый']) useToast().info(message)
  }, '/src/shell/toasts/useToast.ts')
  await expect(page.getByRole('status').filter({ hasText: 'Пятый' })).toBeInViewport({ ratio: 1 })
})

test('a toast goes with a finger, but stays after a short drag with the mouse', async ({ page, sources }) => {
  await page.goto(`${sources}/legal`)
  await page.getByRole('region', { name: 'Уведомления' }).waitFor({ state: 'attached' })
  await page.evaluate(async module => {
    const { useToast } = (await import(module)) as typeof toasts
    useToast().addToast({ message: 'Отклик отправлен', duration: 0 })
  }, '/src/shell/toasts/useToast.ts')
  const toast = page.getByRole('status').filter({ hasText: 'Отклик отправлен' })
  await expect(toast).toHaveCSS('opacity', '1')
  const { x, y } = (await toast.boundingBox())!

  await page.mouse.move(x + 200, y + 20)
  await page.mouse.down()
  await page.mouse.move(x + 160, y + 20, { steps: 5 })
  await expect.poll(async () => (await toast.boundingBox())!.x).toBe(x - 40)
  await page.waitForTimeout(100) // a drag, not a flick
  await page.mouse.up()
  await expect.poll(async () => (await toast.boundingBox())!.x).toBe(x)

  const screen = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x: x + 200, y: y + 20 })
  for (const way of [20, 40, 60]) await touch('touchMove', { x: x + 200 - way, y: y + 20 })
  await touch('touchEnd')
  await expect(toast).toBeHidden()
})

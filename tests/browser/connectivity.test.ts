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
  await page.getByRole('button', { name: 'VPN: открыть настройки' }).click()
  expect(await page.evaluate(() => nativeCalls.map(([operation]) => operation))).toContain(
    'NetworkStatus.openVpnSettings',
  )
})

test('behind a proxy without a service a list says that it will load by itself, and does', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/502|API request failed/)
  const page = await openAs('anna', '/cases')
  await expect(page.getByRole('region', { name: 'Уведомления' })).toBeAttached()
  for (const [path, content] of [
    ['/my-requests', 'У вас пока нет заявок'],
    ['/my-helps', 'У вас пока нет принятых заявок'],
  ] as const) {
    const faults = ['/api/v1/*', '/api/v1/*/my'].map(path =>
      service.fault({ path, times: 0, status: 502, body: '<h1>Bad Gateway</h1>' }),
    )
    const recover = await Promise.all(faults)
    await page.evaluate(`__appRouter.push('${path}')`)
    // The screen before it takes a moment to leave.
    await expect(page.getByRole('main').last()).toContainText('Загрузится само, когда она вернётся')
    await Promise.all(recover.map(end => end()))
    await expect(page.getByRole('heading', { name: content })).toBeVisible()
  }
})

import { devices, type Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { letPass } from './letPass'
import { pretendToBeAPhone } from './nativeShell'
import { findHelper, take } from './requestSteps'

const readiness = (page: Page) => page.getByRole('switch', { name: 'Готов помогать' })

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.713, longitude: 20.506, accuracy: 12 } })

test('a readiness that could not be saved is told, and one whose reply was lost holds', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500|ERR_NETWORK|ERR_INVALID_HTTP_RESPONSE/)
  const page = await openAs('anna', '/profile')
  const saving = { method: 'PATCH', path: '/api/v1/auth/profile' } as const
  await service.fault({ ...saving, status: 500, body: {} })
  await readiness(page).click()
  await expect(page.getByRole('alert').filter({ hasText: 'Статус не изменён' })).toBeVisible()
  await expect(readiness(page)).not.toBeChecked()

  await service.fault({ ...saving, run: true, cut: true })
  await readiness(page).click()
  const notice = page.getByText('Режим включён')
  await expect(notice).toBeVisible()
  await expect(readiness(page)).toBeChecked()

  await readiness(page).click()
  await expect(readiness(page)).not.toBeChecked()
  await expect(notice).toBeHidden()
})

test('who was ready before a reload is found after it, without a press', async ({ openAs, service }) => {
  const page = await openAs('anna', '/profile')
  await readiness(page).click()
  await expect(readiness(page)).toBeChecked()
  await page.goto('/my-requests')
  await service.forgetReceived()
  await page.reload()
  await expect.poll(() => service.countReceived({ path: '/api/v1/location/update' })).toBeGreaterThan(0)
})

test.describe('in the application of a phone', () => {
  test.beforeEach(({ allowErrors }) => allowErrors(/WebSocket/))

  const success = { success: true }
  const starts = (page: Page) =>
    page.evaluate(() =>
      nativeCalls.flatMap(([name, options]) => (name.endsWith('startSmartTracking') ? [options] : [])),
    )

  test('who was ready is found after a restart, and is asked for nothing', async ({
    page,
    signIn,
    service,
  }) => {
    const SmartLocation = { updateAuthToken: success, startSmartTracking: success }
    await pretendToBeAPhone(page.context(), service, { SmartLocation })
    await signIn(page, 'igor')
    await page.goto('/my-requests')
    await expect.poll(() => starts(page)).toMatchObject([{ background: true, userInitiated: false }])
  })

  test('who comes back from its settings is tried again', async ({ page, signIn, service }) => {
    const SmartLocation = {
      updateAuthToken: success,
      startSmartTracking: { success: false, code: 'LOCATION_PERMISSION_DENIED' },
      stopSmartTracking: success,
      getBackgroundLocationPermissionStatus: { state: 'granted' },
    }
    await pretendToBeAPhone(page.context(), service, { SmartLocation })
    await signIn(page, 'anna')
    await page.goto('/profile')
    await readiness(page).click()
    await expect(page.getByText('Разрешить всегда')).toBeVisible()
    expect(await starts(page)).toHaveLength(1)
    await page.evaluate(() => dispatchEvent(new Event('focus')))
    await expect.poll(() => starts(page)).toHaveLength(2)
  })
})

test('who keeps their position back reads how to allow it, and is ready once they have', async ({
  openAs,
  service,
}) => {
  const page = await openAs('anna', '/profile')
  await page.context().clearPermissions()
  await readiness(page).click()
  const advice = page.getByRole('status').filter({ hasText: 'Разрешите доступ к геопозиции' })
  await expect(advice).toContainText('значок слева от адреса')
  await expect(readiness(page)).not.toBeChecked()

  await page.context().grantPermissions(['geolocation'])
  await expect(readiness(page)).toBeChecked()
  await expect(advice).toBeHidden()

  // Taken back and given again, also after a reload
  await page.context().clearPermissions()
  await page.reload()
  await expect(advice).toBeVisible()
  await service.forgetReceived()
  await page.context().grantPermissions(['geolocation'])
  await expect(advice).toBeHidden()
  await expect.poll(() => service.countReceived({ path: '/api/v1/location/update' })).toBeGreaterThan(0)
})

test('who keeps their position back on the way to somebody reads it there', async ({ openAs, service }) => {
  const { responseId } = await findHelper(service, 'olga')
  const page = await openAs('olga', `/my-responses?response=${responseId}`)
  await page.context().clearPermissions()
  const advice = page.getByRole('status').filter({ hasText: 'Разрешите доступ к геопозиции' })
  await page.getByRole('button', { name: 'Я в пути' }).click()
  await expect(advice).toBeVisible()
  await expect(page.getByRole('alert')).toBeHidden()

  await page.context().grantPermissions(['geolocation'])
  await expect(advice).toBeHidden()
  await page.getByRole('button', { name: 'Я в пути' }).click()
  await expect(page.getByRole('button', { name: 'Я прибыл' })).toBeVisible()

  await page.context().clearPermissions()
  await page.reload()
  await expect(advice).toBeVisible()
  await service.forgetReceived()
  await page.context().grantPermissions(['geolocation'])
  await expect(advice).toBeHidden()
  await expect.poll(() => service.countReceived({ path: '/api/v1/location/update' })).toBeGreaterThan(2)
})

test('who is no longer ready in one tab is followed through no other', async ({ openAs, service }) => {
  const count = () => service.countReceived({ path: '/api/v1/location/update' })
  const page = await openAs('anna')
  const followed = await page.context().newPage()
  await followed.clock.install()
  await followed.goto('/profile')
  await readiness(followed).click()
  await expect(readiness(followed)).toBeChecked()
  expect(await count()).toBeGreaterThan(0)

  await page.goto('/profile')
  await expect(readiness(page)).toBeChecked()
  await readiness(page).click()
  await expect(readiness(page)).not.toBeChecked()
  await service.forgetReceived()
  await letPass(followed, 12) // even who stands still tells it every ten seconds
  expect(await count()).toBe(0)
})

for (const [who, isDriving] of [
  ['who withdraws on another device is no longer followed through this one', false],
  ['who withdraws where they have set out is still seen coming through the phone in the car', true],
] as const) {
  test(who, async ({ openAs, service }) => {
    const page = await openAs('igor', 'about:blank')
    await page.clock.install()
    const { requestId } = await findHelper(service, 'igor')
    await page.goto('/my-responses')
    const count = () => service.countReceived({ path: '/api/v1/location/update' })
    await expect.poll(count).toBeGreaterThan(0)

    if (isDriving) await take(service, 'igor', `/help-requests/${requestId}/start-route`)
    await take(service, 'igor', '/auth/profile', { is_available_to_help: false }, 'PATCH')
    await letPass(page, 61) // nobody touches it
    await service.forgetReceived()
    await letPass(page, 12)
    expect((await count()) > 0).toBe(isDriving)
  })
}

test('who stays ready loads their past helps no second time', async ({ openAs, service }) => {
  const page = await openAs('igor', 'about:blank')
  await page.clock.install()
  await page.goto('/my-responses')
  await expect.poll(() => service.countReceived({ path: '/api/v1/location/update' })).toBeGreaterThan(0)
  await service.forgetReceived()
  await letPass(page, 61)
  expect(await service.countReceived({ path: '/api/v1/auth/me' })).toBeGreaterThan(0)
  const asked = await service.received({ path: '/api/v1/responses/my' })
  expect(asked.filter(({ query }) => query?.status === 'accepted')).toHaveLength(0)
})

for (const [device, here, isFound] of [
  ['the phone that they take along', 'Pixel 7', true],
  ['no computer that may stand at home', 'Desktop Chrome', false],
] as const) {
  test.describe(`on a ${here}`, () => {
    test.use({ userAgent: devices[here].userAgent })

    test(`who is ready again on another device is found by ${device}`, async ({ openAs, service }) => {
      const page = await openAs('anna', 'about:blank')
      await page.clock.install()
      await page.goto('/friends')
      await expect.poll(() => service.countReceived({ path: '/api/v1/auth/me' })).toBeGreaterThan(0)
      await take(service, 'anna', '/auth/profile', { is_available_to_help: true }, 'PATCH')
      await page.evaluate(() => dispatchEvent(new Event('focus')))
      await letPass(page, 12)
      expect((await service.countReceived({ path: '/api/v1/location/update' })) > 0).toBe(isFound)
    })
  })
}

import type { Page } from '@playwright/test'
import { press } from './daySteps'
import { expect, test } from './fixtures'
import { pretendToBeAPhone } from './nativeShell'
import { findHelper } from './requestSteps'
import type { TestService } from './service'

const done = { success: true }

/** The options of the last call of one of these operations; undefined before the first. */
const last = (phone: Page, ...operations: string[]) =>
  phone.evaluate(
    names => nativeCalls.findLast(([operation]) => names.includes(operation.split('.')[1]!)),
    operations,
  )

/** The phone sends its position by itself: as whom, and only while the application wants it. */
async function driveOn(phone: Page, service: TestService, latitude: number) {
  const tracking = () => last(phone, 'startSmartTracking', 'stopSmartTracking')
  await expect.poll(tracking).toMatchObject(['SmartLocation.startSmartTracking', { interval: 1000 }])
  const { token } = (await tracking())![1]!
  const sent = await fetch(`${service.origin}/api/v1/location/update`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
    body: JSON.stringify({ latitude, longitude: 20.51, accuracy: 12 }),
  })
  expect(sent.ok).toBe(true)
}

test('who waits sees the helper come, although the phone has ended their application', async ({
  context,
  openAs,
  page: first,
  signIn,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket|ERR_|API request failed|status of 401/)
  const { requestId, responseId } = await findHelper(service, 'olga')
  const anna = await openAs('anna', `/my-requests?request=${requestId}`)
  const beAPhone = (value: unknown, more = {}) =>
    pretendToBeAPhone(context, service, {
      SmartLocation: { updateAuthToken: done, startSmartTracking: done, stopSmartTracking: done },
      Preferences: { get: { value }, set: {}, remove: {} },
      ...more,
    })

  const notifyAppReady = 'silence'
  await beAPhone(null, { CapacitorUpdater: { notifyAppReady, current: {}, getBuiltinVersion: {} } })
  await signIn(first, 'olga')
  // The phone takes its time to confirm the release, and whatever else is loaded at the start is there before.
  await first.goto(`/my-responses?response=${responseId}`, { waitUntil: 'networkidle' })
  await expect.poll(() => last(first, 'notifyAppReady')).toBeDefined()
  await first.evaluate(() => answerNative('CapacitorUpdater.notifyAppReady', {}))
  await press(first, 'Я в пути')
  await driveOn(first, service, 54.73)
  await expect(anna.getByText('2,2 км')).toBeVisible()
  // The sign-in is renewed on the way, and the phone goes on with it.
  await service.tokens('expire', 'olga')
  await first.getByRole('link', { name: 'Чаты', exact: true }).click()
  await expect(() => driveOn(first, service, 54.725)).toPass()
  await expect(anna.getByText('1,7 км')).toBeVisible()
  const [, kept] = (await last(first, 'set'))!
  await first.close()

  await beAPhone(kept!.value)
  const findLine = await service.fault({ path: '/api/v1/auth/me', cut: true, times: 0 })
  await service.forgetReceived()
  const again = await context.newPage()
  await again.goto('/')
  // Given up once, and asked again since.
  await expect.poll(() => service.countReceived({ path: '/api/v1/auth/me' })).toBeGreaterThan(3)
  expect(await last(again, 'startSmartTracking')).toBeUndefined()
  await findLine()
  await driveOn(again, service, 54.72)
  await expect(anna.getByText('1,1 км')).toBeVisible()
  await expect(again).toHaveURL('/dashboard')
})

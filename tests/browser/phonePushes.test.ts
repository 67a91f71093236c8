import type { Page } from '@playwright/test'
import type { PushMessageData } from '../../src/shell/back/pushTarget'
import { expect, test } from './fixtures'
import { pretendToBeAPhone } from './nativeShell'
import type { TestService } from './service'

const plugins = {
  PushNotifications: {
    checkPermissions: { receive: 'granted' },
    register: {},
    removeAllDeliveredNotifications: {},
  },
  PushTokenBridge: {
    getInstallation: { generation: 3, applicationId: 'example.kivrel.app', notificationLocale: 'ru' },
    configureInstallation: { applied: true, generation: 4 },
    getPendingToken: { hasPending: true, token: 'token from the night', revision: 7 },
    acknowledgePendingToken: { acknowledged: true },
    deactivateInstallation: { deactivated: true, authCredentialDeleted: true, generation: 5 },
  },
}

/** What the phone has been asked to do. */
const called = (page: Page) => page.evaluate(() => nativeCalls.map(([operation]) => operation))

/** The application is closed, and somebody taps a notification. */
async function tapNotification(page: Page, service: TestService, data: PushMessageData) {
  await pretendToBeAPhone(page.context(), service, plugins, {
    'PushNotifications.pushNotificationActionPerformed': { notification: { id: '1', data } },
  })
  await page.goto('/')
}

test('a tapped notification opens its screen, once, although the service doesn’t answer', async ({
  page,
  signIn,
  service,
}) => {
  const release = await service.fault({ path: '/api/v1/auth/me', hold: true })
  await signIn(page, 'anna')
  await tapNotification(page, service, { type: 'help_request_completed' })
  await expect(page).toHaveURL('/my-requests')
  await page.getByRole('link', { name: 'Чаты' }).click()
  await expect(page).toHaveURL('/my-chats')

  await release()
  // The night's token is registered for whoever has turned out to be signed in.
  await expect.poll(() => called(page)).toContain('PushNotifications.register')
  expect(await service.received({ method: 'POST', path: '/api/v1/users/fcm-token' })).toMatchObject([
    { body: { fcm_token: 'token from the night', application_id: 'example.kivrel.app' } },
  ])
  await expect(page).toHaveURL('/my-chats')
})

test('who isn’t signed in is asked to, and comes to the screen of the notification then', async ({
  page,
  service,
}) => {
  await tapNotification(page, service, { type: 'new_message', url: '/friends' })
  await expect(page).toHaveURL('/login?redirect=/friends')
})

test('who signs out leaves no push messages behind, on the phone or at the service', async ({
  page,
  signIn,
  service,
}) => {
  await pretendToBeAPhone(page.context(), service, plugins)
  await signIn(page, 'anna')
  await page.goto('/')
  const registered = async () => (await service.state()).pushInstallations.length
  await expect.poll(registered).toBe(1)
  await page.getByRole('button', { name: 'Аккаунт' }).click()
  await page.getByRole('button', { name: 'Выйти' }).click()
  await expect(page).toHaveURL('/login')
  await expect.poll(registered).toBe(0)
  await expect.poll(() => called(page)).toContain('PushNotifications.removeAllDeliveredNotifications')
  await expect.poll(() => page.evaluate(() => localStorage.fcm_token_last_refresh)).toBeUndefined()
})

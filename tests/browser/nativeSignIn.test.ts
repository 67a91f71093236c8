import type { Page } from '@playwright/test'
import { pretendToBeAPhone } from './nativeShell'
import { expect, test } from './road'

const phone = {
  SecureStorage: {
    set: { success: true },
    remove: { success: true },
    removeIfExact: { success: true, deleted: true },
  },
  PushTokenBridge: {
    deactivateInstallation: {
      deactivated: true,
      authCredentialDeleted: true,
      installationId: 'phone',
      credential: 'secret',
      generation: 3,
    },
  },
}

/** Why the phone lets nobody sign in. */
const signInRefusal = (page: Page) =>
  page.evaluate(() =>
    road.auth
      .login({ login: 'igor@kivrel.example', password: 'Kivrel2026' })
      .catch(({ code, cleanupStage }) => ({ code, cleanupStage })),
  )

test("a phone's own copy of the token follows the sign-in", async ({
  context,
  openRoad,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket/)
  await pretendToBeAPhone(context, service, phone)
  const page = await openRoad()
  const copies = () =>
    page.evaluate(() =>
      nativeCalls.splice(0).flatMap(([operation, options]) => {
        const held = { [road.auth.token ?? '']: 'the token' }
        const value = String(options?.value ?? options?.expectedValue ?? options?.expectedAuthToken ?? '')
        return [`${operation} ${held[value] ?? (value ? 'an old token' : '')}`.trim()]
      }),
    )
  await page.evaluate(() => road.auth.logout())
  expect(await copies()).toEqual([
    'PushTokenBridge.deactivateInstallation an old token',
    'SecureStorage.removeIfExact an old token',
  ])
  expect(await service.received({ path: '/api/v1/auth/logout' })).toMatchObject([
    {
      body: {
        push_registration: { installation_id: 'phone', push_credential: 'secret', lifecycle_generation: 3 },
      },
    },
  ])

  await page.evaluate(() => road.auth.login({ login: 'igor@kivrel.example', password: 'Kivrel2026' }, true))
  expect(await copies()).toEqual([
    'PushTokenBridge.deactivateInstallation',
    'SecureStorage.remove',
    'SecureStorage.set the token',
  ])
  await page.evaluate(() => road.auth.doRefreshToken())
  expect(await copies()).toEqual(['SecureStorage.set the token'])
})

test('a phone that refuses the copy of a renewed token ends no sign-in', async ({
  context,
  openRoad,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket/)
  await pretendToBeAPhone(context, service, { ...phone, SecureStorage: { set: { success: false } } })
  const page = await openRoad()
  for (const _ of ['once', 'again']) {
    const outcome = page.evaluate(() =>
      road.auth.doRefreshToken().catch(error => error.cleanupStage as string),
    )
    expect(await outcome).toBe('native_auth_write')
  }
  expect(await page.evaluate(() => road.apiService.getFriends())).toMatchObject({ success: true })
})

test('a phone that does not confirm the copy of a new token is told to forget it', async ({
  context,
  openRoad,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket|Ошибка входа/)
  const SecureStorage = { ...phone.SecureStorage, set: { success: false } }
  await pretendToBeAPhone(context, service, { ...phone, SecureStorage })
  const page = await openRoad()
  await page.evaluate(() => road.auth.logout())
  expect(await signInRefusal(page)).toHaveProperty('code', 'LOCAL_DATA_CLEANUP_FAILED')
  const [written, last] = await page.evaluate(() => nativeCalls.slice(-2))
  expect(last).toEqual([
    'SecureStorage.removeIfExact',
    { key: 'auth_token', expectedValue: written?.[1]?.value },
  ])
})

test('a phone that does not answer keeps nobody from signing out, or waiting to sign in', async ({
  context,
  openRoad,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket|Ошибка входа/)
  await pretendToBeAPhone(context, service, {
    SecureStorage: { set: 'silence', remove: 'silence', removeIfExact: 'silence' },
    PushTokenBridge: { deactivateInstallation: 'silence' },
  })
  const page = await openRoad()
  const outcome = await page.evaluate(() => road.auth.logout().catch(error => error.code as string))
  expect(outcome).toBe('LOCAL_DATA_CLEANUP_FAILED')
  expect(await page.evaluate(() => [road.auth.token, localStorage.getItem('token')])).toEqual([null, null])
  expect((await service.state()).sessions.filter(session => !session.ended)).toEqual([])

  expect(await signInRefusal(page)).toHaveProperty('cleanupStage', 'native_push_deactivate')
})

import { beforeEach, expect, it, vi } from 'vitest'

interface Told {
  notification_locale: string
  notification_locale_revision: number
}
const sent = vi.hoisted(() => vi.fn(async (_: Told) => ({ success: true })))
vi.mock('@/server/api/apiService', () => ({ apiService: { syncPushNotificationLocale: sent } }))

const phone = vi.hoisted(() => ({ isNative: false, setNotificationLocale: vi.fn() }))
vi.mock('@/lib/nativeShell', async original => ({
  ...(await original<object>()),
  isNativeShell: () => phone.isNative,
  hasNativePlugin: () => phone.isNative,
  nativePlugin: () => phone,
}))

beforeEach(() => {
  localStorage.clear()
  sent.mockClear()
  phone.isNative = false
  vi.resetModules()
})

const load = () => import('./notificationLocale')
const told = () =>
  sent.mock.calls.map(([told]) => [told.notification_locale, told.notification_locale_revision])

it('counts the changes of language, and tells the service in their order', async () => {
  localStorage.setItem('token', 'anna')
  const { syncNotificationLocale } = await load()
  await Promise.all(['ru', 'en', 'ru', 'ru'].map(syncNotificationLocale))
  expect(told()).toEqual([
    ['ru', 0],
    ['en', 1],
    ['ru', 2],
    ['ru', 2],
  ])
  expect(localStorage.getItem('kivrelNotificationLocaleStateV1')).toBe('{"locale":"ru","revision":2}')
})

it('tells the service nothing about people who aren’t signed in', async () => {
  const { syncNotificationLocale } = await load()
  await syncNotificationLocale('en')
  expect(sent).not.toHaveBeenCalled()
})

it('goes on after a refusal, and after a state that can’t be read', async () => {
  localStorage.setItem('token', 'anna')
  localStorage.setItem('kivrelNotificationLocaleStateV1', '{"locale":"en","revision":-1}')
  sent.mockRejectedValueOnce(new Error('offline'))
  const { syncNotificationLocale } = await load()
  await syncNotificationLocale('en')
  await syncNotificationLocale('ru')
  expect(told()).toEqual([
    ['en', 1],
    ['ru', 2],
  ])
})

it('takes the language of the interface where none is named', async () => {
  localStorage.setItem('kivrelInterfaceLocale', ' EN ')
  const { currentNotificationLocaleState } = await load()
  expect(currentNotificationLocaleState()).toEqual({ locale: 'en', revision: 1 })
})

it('tells the service what the phone counts, also after a phone that was silent', async () => {
  vi.useFakeTimers()
  localStorage.setItem('token', 'anna')
  phone.isNative = true
  phone.setNotificationLocale.mockReturnValueOnce(new Promise(() => {})).mockResolvedValueOnce({
    notificationLocale: 'en',
    notificationLocaleRevision: 7,
    installationId: 'phone',
    applicationId: 'kivrel',
  })
  const { syncNotificationLocale } = await load()
  void syncNotificationLocale('ru')
  const last = syncNotificationLocale('en')
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  await last
  expect(sent).toHaveBeenCalledExactlyOnceWith({
    platform: 'web',
    installation_id: 'phone',
    application_id: 'kivrel',
    notification_locale: 'en',
    notification_locale_revision: 7,
  })
  expect(localStorage.getItem('kivrelNotificationLocaleStateV1')).toBeNull()
})

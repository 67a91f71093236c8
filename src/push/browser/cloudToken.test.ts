import 'fake-indexeddb/auto'
import { expect, it, vi } from 'vitest'
import { testCloudProject, testVapidKey } from '@/testCloudProject'
import { askCloudForToken } from './cloudToken'

vi.mock('@/settings', () => ({ settings: { cloudProject: testCloudProject, vapidKey: testVapidKey } }))

/** A browser with one subscription at a time, as its worker sees it. */
function pretendBrowser() {
  let made = 0
  let subscription: object | null = null
  class Registration {
    showNotification() {}
    pushManager = {
      getSubscription: async () => subscription,
      subscribe: async () =>
        (subscription ??= {
          endpoint: `https://push.example/${++made}`,
          getKey: () => new ArrayBuffer(16),
          unsubscribe: async () => void (subscription = null),
        }),
    }
  }
  class Subscription {
    getKey() {}
  }
  vi.stubGlobal('ServiceWorkerRegistration', Registration)
  vi.stubGlobal('PushSubscription', Subscription)
  vi.stubGlobal('PushManager', class {})
  vi.stubGlobal('Notification', { permission: 'granted' })
  Object.assign(navigator, { serviceWorker: new EventTarget() })
  return new Registration() as unknown as ServiceWorkerRegistration
}

it('gets another token when the cloud refuses to renew the one of before, but not when it is out of reach', async () => {
  const registration = pretendBrowser()
  const renew = vi.fn<() => Promise<Response>>()
  const authToken = { token: 'installation', expiresIn: '604800s' }
  vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit) => {
    if (address.includes('installations')) return Response.json({ refreshToken: '', authToken, ...authToken })
    return method === 'POST' ? Response.json({ token: JSON.parse(String(body)).web.endpoint }) : renew()
  })
  expect(await askCloudForToken(registration)).toBe('https://push.example/1')

  const inAWeek = Date.now() + 8 * 24 * 60 * 60_000
  vi.spyOn(Date, 'now').mockReturnValue(inAWeek)
  vi.spyOn(console, 'warn').mockReturnValue() // by the client, when the cloud doesn't know what shall be deleted
  renew.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await expect(askCloudForToken(registration)).rejects.toThrow()
  expect(await registration.pushManager.getSubscription()).toMatchObject({
    endpoint: 'https://push.example/1',
  })
  renew.mockImplementation(async () =>
    Response.json({ error: { message: 'Requested entity was not found.' } }),
  )
  expect(await askCloudForToken(registration)).toBe('https://push.example/2')
})

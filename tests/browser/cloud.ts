import type { BrowserContext } from '@playwright/test'
import { testCloudProject, testVapidKey } from '../../src/testCloudProject'

/**
 * Answers in place of the cloud through which a real service sends push messages. Browsers in tests refuse to subscribe,
 * so that is pretended, too. The first subscription is one of before, under another key; for the next the cloud gives the
 * token "to-2".
 */
export async function pretendCloud(context: BrowserContext) {
  await context.addInitScript(() => {
    // All pages share it. Below zero it has ended.
    const read = () => Number(/push=(-?\d+)/.exec(document.cookie)?.[1] ?? 1)
    const write = (subscription: number) => (document.cookie = `push=${subscription}; path=/`)
    async function getSubscription() {
      const name = read()
      if (name <= 0) return null
      const unsubscribe = async () => Boolean(write(-name))
      return { endpoint: `https://push.example/${name}`, getKey: () => new ArrayBuffer(16), unsubscribe }
    }
    async function subscribe() {
      if (read() === 1) throw new DOMException('Another key', 'InvalidStateError')
      if (read() <= 0) write(1 - read())
      return getSubscription()
    }
    Object.assign(PushManager.prototype, { getSubscription, subscribe })
  })

  const of = `/v1/projects/${testCloudProject.projectId}`
  const authToken = { token: 'installation', expiresIn: '604800s' }
  await context.route(`https://firebaseinstallations.googleapis.com${of}/installations`, route =>
    route.fulfill({ json: { refreshToken: 'refresh', authToken } }),
  )
  await context.route(`https://fcmregistrations.googleapis.com${of}/registrations**`, route => {
    const { web } = route.request().postDataJSON() ?? {}
    const token = web?.applicationPubKey === testVapidKey && web.endpoint.replace(/.*\//, 'to-')
    return route.fulfill({ json: { token } })
  })
}

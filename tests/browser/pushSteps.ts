/// <reference lib="webworker" />
import type { Page, Worker } from '@playwright/test'
import type { PushMessageData } from '../../src/shell/back/pushTarget'

/** What a journey with push messages needs: `test.use(withPushes)`, and `workerReady` once a page is open. */
export const withPushes = { serviceWorkers: 'allow' as const, permissions: ['notifications'] }

/** Hands the worker a push message as the service sends it; a text goes as it stands. Any open page will do. */
export async function deliverPush(page: Page, push: PushMessageData | string | null) {
  const browser = await page.context().newCDPSession(page)
  const registered = new Promise<{ registrationId: string; scopeURL: string }>(resolve =>
    browser.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      const registration = registrations.find(({ isDeleted }) => !isDeleted)
      if (registration) resolve(registration)
    }),
  )
  await browser.send('ServiceWorker.enable')
  const { registrationId, scopeURL } = await registered
  await browser.send('ServiceWorker.deliverPushMessage', {
    origin: new URL(scopeURL).origin,
    registrationId,
    data: typeof push === 'string' ? push : JSON.stringify(push),
  })
  await browser.detach()
}

/** The worker that shows notices; it is there as long as no other one has taken its place. */
const workerOf = (page: Page) => page.context().serviceWorkers().at(-1) as Worker

/** The notices that are shown now: `await expect.poll(() => shownNotices(page)).toEqual([...])`. */
export const shownNotices = (page: Page) =>
  workerOf(page).evaluate(async () => {
    const { registration } = self as unknown as ServiceWorkerGlobalScope
    const notices = await registration.getNotifications()
    return notices.map(({ title, body, tag, data }) => ({ title, body, tag, data: data as unknown }))
  })

/** Presses the notice of this title. A browser lets a worker come forward or open a window only for a real press. */
export const pressNotice = (page: Page, title: string) =>
  workerOf(page).evaluate(async title => {
    const worker = self as unknown as ServiceWorkerGlobalScope
    const notification = (await worker.registration.getNotifications()).find(notice => notice.title === title)
    if (!notification) throw new Error(`There is no notice "${title}"`)
    worker.dispatchEvent(new NotificationEvent('notificationclick', { notification }))
  }, title)

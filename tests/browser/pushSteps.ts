/// <reference lib="webworker" />
import type { Page, Worker } from '@playwright/test'
import type { PushMessageData } from '../../src/shell/back/pushTarget'

/** What a journey with push messages needs: `test.use(withPushes)`, and `workerReady` once a page is open. */
export const withPushes = { serviceWorkers: 'allow' as const, permissions: ['notifications'] }

/** The worker that shows notices; it is there as long as no other one has taken its place. */
const workerOf = (page: Page) => page.context().serviceWorkers().at(-1) as Worker

/** As the cloud delivers what the service has it send. */
const fromCloud = (push: PushMessageData) => ({
  from: '123456789012',
  fcmMessageId: 'd41d8cd9',
  priority: 'normal',
  notification: { title: 'Not our words', body: 'Not ours either' },
  data: push,
})

/**
 * Hands the worker a push message, a text as it stands, until it has done with it: asked for its notices before that, the
 * browser drops the one that is just coming. Any open page will do.
 */
export async function deliverPush(page: Page, push: PushMessageData | string) {
  const browser = await page.context().newCDPSession(page)
  const registered = new Promise<{ registrationId: string; scopeURL: string }>(resolve =>
    browser.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      const registration = registrations.find(({ isDeleted }) => !isDeleted)
      if (registration) resolve(registration)
    }),
  )
  await browser.send('ServiceWorker.enable')
  const { registrationId, scopeURL } = await registered
  const handling = await workerOf(page).evaluateHandle(() => {
    const handled = new Promise(resolve => {
      PushEvent.prototype.waitUntil = function (work: Promise<unknown>) {
        ExtendableEvent.prototype.waitUntil.call(this, work)
        work.then(resolve, resolve)
      }
    })
    return { handled }
  })
  await browser.send('ServiceWorker.deliverPushMessage', {
    origin: new URL(scopeURL).origin,
    registrationId,
    data: typeof push === 'string' ? push : JSON.stringify(fromCloud(push)),
  })
  await handling.evaluate(({ handled }) => handled.then(() => {}))
  await browser.detach()
}

/** The notices that are shown now. */
export const shownNotices = (page: Page) =>
  workerOf(page).evaluate(async () => {
    const { registration } = self as unknown as ServiceWorkerGlobalScope
    const notices = await registration.getNotifications()
    return notices.map(({ title, body, tag, data }) => ({ title, body, tag, data: data as unknown }))
  })

/**
 * Presses the notice of this title. Browsers let a worker come forward and open windows only for a finger, so both are
 * pretended here. Gives the window that the press has opened, if any.
 */
export async function pressNotice(page: Page, title: string): Promise<Page | undefined> {
  const address = await workerOf(page).evaluate(async title => {
    const worker = self as unknown as ServiceWorkerGlobalScope
    const notification = (await worker.registration.getNotifications()).find(notice => notice.title === title)
    if (!notification) throw new Error(`There is no notice "${title}"`)
    let opened: string | URL | undefined
    worker.clients.openWindow = async address => ((opened = address), null)
    WindowClient.prototype.focus = async function () {
      return this
    }
    const press = new NotificationEvent('notificationclick', { notification })
    let handled: Promise<unknown> | undefined
    press.waitUntil = work => void (handled = work)
    worker.dispatchEvent(press)
    await handled
    return opened && String(opened)
  }, title)
  if (!address) return undefined
  const opened = await page.context().newPage()
  await opened.goto(address)
  return opened
}

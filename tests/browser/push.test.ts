import type { Page } from '@playwright/test'
import { pretendCloud } from './cloud'
import { connected } from './connected'
import { fillSignIn } from './fillSignIn'
import { expect, test } from './fixtures'
import { keptOnDevice } from './keptOnDevice'
import { shownNotices, withPushes } from './pushSteps'
import { askForHelp, offerHelp } from './requestSteps'
import { workerReady } from './workerReady'

// This build has a cloud, as that of a real service.
test.use({ ...withPushes, client: 'parts' })

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Asked for its notices while one is just coming, the browser drops that one. */
function noteNotice() {
  const { showNotification } = ServiceWorkerRegistration.prototype
  ServiceWorkerRegistration.prototype.showNotification = async function (...notice) {
    await showNotification.apply(this, notice)
    Object.assign(globalThis, { hasNotice: true })
  }
}

const endSubscription = (page: Page) =>
  page.evaluate(async () => {
    const { pushManager } = await navigator.serviceWorker.ready
    await (await pushManager.getSubscription())!.unsubscribe()
  })

const hasSubscription = (page: Page) =>
  page.evaluate(async () => {
    const { pushManager } = await navigator.serviceWorker.ready
    return Boolean(await pushManager.getSubscription())
  })

test('notices come for whoever is signed in, and for nobody who has signed out, even without a network', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|Failed to fetch|API request failed|WebSocket|did not confirm/)
  await service.reset('demo')
  const { length: others } = (await service.state()).pushInstallations
  const receivers = async () =>
    (await service.state()).pushInstallations
      .slice(others)
      .map(({ user_id, fcm_token }) => [user_id, fcm_token])
  const { user: anna } = await service.session('anna')
  const { user: igor } = await service.session('igor')
  await pretendCloud(page.context())
  await page.addInitScript(noteNotice)
  await signIn(page, 'anna')
  await page.goto('/friends')
  await workerReady(page)
  await expect.poll(receivers).toEqual([[anna.id, 'to-2']])

  // Browsers change their subscription when they like.
  await endSubscription(page)
  await page.reload()
  await expect.poll(receivers).toEqual([[anna.id, 'to-3']])

  await connected(service, 'anna')
  await offerHelp(service, 'igor', await askForHelp(service, 'anna'))
  await page.waitForFunction('globalThis.hasNotice')
  expect(await shownNotices(page)).toMatchObject([
    { title: '👋 Новый отклик!', data: { url: '/my-requests' } },
  ])
  await page.getByRole('dialog', { name: 'Новый отклик!' }).press('Escape')

  await page.evaluate(async () => {
    const pictures = await caches.open('kivrel-map-tiles-v3')
    await pictures.put('/tiles/16/36500/20800.png', new Response('Where she lives'))
  })
  const tab = await page.context().newPage()
  await tab.goto('/my-chats')
  await expect.poll(() => keptOnDevice(page)).toContain('Памятка водителю')
  const ofAnna = new RegExp(`${anna.id}|Соколова|anna@|Памятка водителю|Where she lives`)
  await press(tab, 'Аккаунт')
  await page.context().setOffline(true)
  await press(tab, 'Выйти')
  for (const one of [page, tab]) {
    await expect(one.getByRole('heading', { name: 'Вы вышли из аккаунта' })).toBeVisible()
  }
  await expect.poll(() => hasSubscription(page)).toBe(false)
  await expect.poll(() => shownNotices(page)).toEqual([])
  await expect.poll(() => keptOnDevice(page)).not.toMatch(ofAnna)

  await page.context().setOffline(false)
  await expect(page).toHaveURL(/\/login/)
  await tab.goto('/login')
  await fillSignIn(tab, 'igor')
  await press(tab, 'Войти')
  await expect.poll(receivers).toEqual([[igor.id, 'to-4']])
})

import type { Page } from '@playwright/test'
import type { PushMessageData } from '../../src/shell/back/pushTarget'
import { chatOf } from './chat/chatSteps'
import { fillSignIn } from './fillSignIn'
import { expect, test } from './fixtures'
import { deliverPush, pressNotice, shownNotices, withPushes } from './pushSteps'
import { signInAdmin } from './signInAdmin'
import { workerReady } from './workerReady'

test.use(withPushes)

const friendRequest = { type: 'friend_request', message_key: 'notification.friend_request.v1' }
const message = { type: 'new_message', message_key: 'notification.new_message.v1', chat_id: 'c1' }
const general = { title: 'Kivrel', body: 'Откройте приложение, чтобы посмотреть обновление.' }

test('a notice speaks the language of the interface, and comes also when its words don’t', async ({
  page,
  service,
}) => {
  await page.goto('/login')
  await workerReady(page)
  // Without what a cloud adds on the way.
  await deliverPush(page, JSON.stringify({ ...message, notification_id: 'n1' }))
  const russian = { title: 'Новое сообщение', body: 'Откройте Kivrel, чтобы прочитать его.' }
  expect(await shownNotices(page)).toMatchObject([russian])

  await page.getByRole('button', { name: 'Switch to English' }).click()
  await expect(async () => {
    await deliverPush(page, { ...message, notification_id: 'n2' })
    const english = { title: 'New message', body: 'Open Kivrel to read it.' }
    expect(await shownNotices(page)).toMatchObject([english])
  }).toPass()

  await service.fault({ path: '/notification-system-presentation.json', hold: true, times: 0 })
  await deliverPush(page, friendRequest)
  expect((await shownNotices(page)).map(({ title }) => title).sort()).toEqual([
    'New friend request',
    'New message',
  ])
})

test('whatever a push is, it brings a notice and none of its own words', async ({ page }) => {
  await page.goto('/cases')
  await workerReady(page)
  const pushes = [
    'Ваша карта заблокирована',
    'null',
    '',
    { type: '', title: 'Ваша карта заблокирована' },
    { ...friendRequest, message_key: 'constructor' },
    { ...friendRequest, type: 'new_message' },
    { data: JSON.stringify({ ...friendRequest, message_key: 'notification.unknown.v1', body: 'Перейдите' }) },
  ]
  for (const push of pushes) {
    await deliverPush(page, typeof push === 'string' ? push : JSON.stringify(push))
    expect(await shownNotices(page), JSON.stringify(push)).toMatchObject([general])
    expect(await pressNotice(page, 'Kivrel')).toBeUndefined()
  }
})

test('late word of a missed call leaves the next one ringing', async ({ page }) => {
  await page.goto('/login')
  await workerReady(page)
  const told = async () => (await shownNotices(page)).map(({ tag }) => tag).sort()
  await deliverPush(page, { type: 'incoming_call', call_id: '2' })
  await deliverPush(page, { type: 'call_missed', call_id: '1' })
  expect(await told()).toEqual(['call_missed', 'incoming_call'])
  await deliverPush(page, { type: 'call_missed', call_id: '2' })
  expect(await told()).toEqual(['call_missed'])
})

async function press(page: Page, push: PushMessageData) {
  await deliverPush(page, push)
  const [notice] = await shownNotices(page)
  return pressNotice(page, notice!.title)
}

test('a press leads to what the notice tells of, signed in or not', async ({ page, service }) => {
  await service.reset('demo')
  const chat_id = await chatOf(service, 'anna', 'olga')

  await page.goto('/login')
  await workerReady(page)
  await press(page, { ...message, chat_id })
  await expect(page).toHaveURL(`/login?redirect=/direct-chat/${chat_id}`)
  await fillSignIn(page, 'anna')
  await page.getByRole('button', { name: 'Войти', exact: true }).click()
  await expect(page).toHaveURL(`/direct-chat/${chat_id}`)

  await press(page, friendRequest)
  await expect(page).toHaveURL('/friends')
  // A call rings over every screen.
  for (const push of [{ type: 'incoming_call' }, { ...friendRequest, url: '/admin' }]) {
    expect(await press(page, push)).toBeUndefined()
    await expect(page).toHaveURL('/friends')
  }
  // Nobody rings as long as that.
  await deliverPush(page, { type: 'incoming_call' })
  await page
    .context()
    .serviceWorkers()
    .at(-1)!
    .evaluate(now => void (Date.now = () => now + 60_000), Date.now())
  await pressNotice(page, 'Kivrel')
  await expect(page).toHaveURL('/notifications')
})

test('a press opens the application where none of its pages is open', async ({ page, service, signIn }) => {
  await service.reset('demo')
  const chat_id = await chatOf(service, 'anna', 'olga')
  await signIn(page, 'anna')
  await page.goto('/cases')
  await workerReady(page)

  // What the service shows there is none of the application's pages.
  await page.goto('/news')
  expect(await press(page, { ...friendRequest, url: '/admin' })).toBeUndefined()
  for (const [push, path] of [
    [{ type: 'incoming_call' }, '/notifications'],
    [{ ...message, chat_id }, `/direct-chat/${chat_id}`],
  ] as const) {
    const opened = (await press(page, push))!
    await expect(opened).toHaveURL(path)
    await opened.close()
  }
})

test('a press on the page that says that there is no connection counts, too', async ({
  page,
  context,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|status of 503/)
  await page.goto('/login')
  await workerReady(page)
  await deliverPush(page, friendRequest)
  await context.setOffline(true)
  await page.reload()
  await pressNotice(page, 'Новый запрос в друзья')
  await expect(page).toHaveURL('/friends')
  await context.setOffline(false)
  await expect(page).toHaveURL('/login?redirect=/friends')
})

test('a press leaves the administration alone, however people have come there', async ({
  page,
  service,
  signIn,
}) => {
  await signIn(page, 'anna')
  await signInAdmin(page, service)
  await page.goto('/dashboard')
  await workerReady(page)
  await page.getByText('Kivrel v').click({ clickCount: 10 })
  await expect(page).toHaveURL('/admin/dashboard')

  const driver = (await press(page, friendRequest))!
  await expect(driver).toHaveURL('/friends')
  expect(await press(page, { type: 'support_ticket_update', url: '/support' })).toBeUndefined()
  await expect(driver).toHaveURL('/support')
  await expect(page).toHaveURL('/admin/dashboard')
})

test('a press on a page that is still on its way counts once it is there', async ({ page, service }) => {
  await page.goto('/login')
  await workerReady(page)
  const browser = await page.context().newCDPSession(page)
  await browser.send('Network.clearBrowserCache')
  const bring = await service.fault({ path: '/assets/AppCompanions-*.js', hold: true, times: 0 })
  await page.reload({ waitUntil: 'domcontentloaded' })
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  await deliverPush(page, friendRequest)
  await pressNotice(page, 'Новый запрос в друзья')
  await bring()
  await expect(page).toHaveURL('/login?redirect=/friends')
})

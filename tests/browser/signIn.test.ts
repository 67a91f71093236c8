import type { Page } from '@playwright/test'
import { expect, test } from './road'

const state = (page: Page) =>
  page.evaluate(() => ({
    state: road.auth.authBootstrapState,
    name: road.auth.user?.full_name,
    token: road.auth.token,
  }))
const stored = (page: Page) =>
  page.evaluate(() => ['token', 'refreshToken', 'user'].map(key => localStorage.getItem(key)))

test('a start with an expired token renews it once and finds the person', async ({
  openRoad,
  service,
  allowErrors,
}) => {
  allowErrors(/401/)
  const page = await openRoad(-60)
  const [before] = await stored(page)
  await page.evaluate(() => road.auth.checkAuth())
  expect(await state(page)).toMatchObject({ state: 'verified', name: 'Анна Соколова' })
  expect(await service.countReceived({ path: '/api/v1/auth/refresh' })).toBe(1)
  const [after] = await stored(page)
  expect(after).not.toBe(before)
  expect((await state(page)).token).toBe(after)
})

test('requests refused at once share one renewal, and a lost reply to it signs nobody out', async ({
  openRoad,
  service,
  allowErrors,
}) => {
  allowErrors(/401|Failed to load resource|API request failed/)
  const page = await openRoad()
  await page.evaluate(() => road.auth.checkAuth())
  await service.tokens('expire')
  const replies = await page.evaluate(() =>
    Promise.all([
      road.apiService.getFriends(),
      road.apiService.getMyRequests(),
      road.apiService.getNotifications(),
    ]),
  )
  expect(replies).toEqual(Array(3).fill(expect.objectContaining({ success: true })))
  expect(await service.countReceived({ path: '/api/v1/auth/refresh' })).toBe(1)

  await service.tokens('expire')
  const restoreLine = await service.fault({ path: '/api/v1/auth/refresh', run: true, cut: true, times: 0 })
  const failure = await page.evaluate(() => road.apiService.getFriends().catch(error => error.code as string))
  expect(failure).toBe('ERR_NETWORK')
  const [spent] = await stored(page)
  expect(spent).toBeTruthy()
  await restoreLine()
  // Also when nobody asks for anything: the service repeats the reply only for a minute.
  await expect.poll(async () => (await stored(page))[0]).not.toBe(spent)
  expect(await page.evaluate(() => road.apiService.getFriends())).toMatchObject({ success: true })
})

test('two tabs share one sign-in until one of them signs out', async ({ openRoad, service, allowErrors }) => {
  allowErrors(/401|API request failed/)
  const [one, other] = [await openRoad(), await openRoad()]
  for (const tab of [one, other]) await tab.evaluate(() => road.auth.checkAuth())

  // Both timers ring at the same moment.
  await service.tokens('expire')
  await Promise.all([one, other].map(tab => tab.evaluate(() => road.auth.doRefreshToken())))
  expect((await state(one)).token).toBe((await state(other)).token)
  // One renews alone, and the other meets the refusal of its old token.
  await service.tokens('expire')
  await one.evaluate(() => road.auth.doRefreshToken())
  expect(await other.evaluate(() => road.apiService.getFriends())).toMatchObject({ success: true })

  await one.evaluate(() => road.chatCache.saveMessages('chat', [{ id: 'm1', content: 'Еду' }]))
  await service.tokens('expire')
  await one.evaluate(() => road.auth.doRefreshToken())
  await other.evaluate(() => road.auth.logout())
  expect(await stored(other)).toEqual([null, null, null])
  expect(await other.evaluate(() => road.chatCache.getMessageCount('chat'))).toBe(0)
  expect((await service.state()).sessions.filter(session => !session.ended)).toEqual([])

  // The tab left behind notices at its next request.
  await one.evaluate(() => road.apiService.getFriends().catch(() => {}))
  expect(await state(one)).toMatchObject({ state: 'anonymous', token: null })
})

test('a renewal on a bad line costs neither tab the sign-in', async ({ openRoad, service, allowErrors }) => {
  allowErrors(/401/)
  const [one, other] = [await openRoad(), await openRoad()]
  await other.clock.install()
  const arrive = await service.fault({ method: 'POST', path: '/api/v1/auth/refresh', run: true, hold: true })
  const renewals = []
  for (const tab of [one, other]) {
    renewals.push(tab.evaluate(() => road.auth.doRefreshToken()))
    await expect.poll(() => service.countReceived({ path: '/api/v1/auth/refresh' })).toBe(1)
  }
  await other.clock.runFor(19_000)
  await arrive()
  const [renewed, adopted] = await Promise.all(renewals)
  expect(renewed).toBeTruthy()
  expect(adopted).toEqual(renewed)
  expect(await service.countReceived({ path: '/api/v1/auth/refresh' })).toBe(1)
})

test('somebody signs in, is remembered as they wish, and signs out', async ({ openRoad, service }) => {
  const page = await openRoad()
  await page.evaluate(() => road.auth.logout())
  await page.evaluate(() => road.auth.login({ login: 'igor@kivrel.example', password: 'Kivrel2026' }))
  expect(await state(page)).toMatchObject({ state: 'verified', name: 'Игорь Мельников' })
  expect(await stored(page)).toEqual([null, null, null])
  expect(await page.evaluate(() => Boolean(sessionStorage.getItem('token')))).toBe(true)
  await page.evaluate(() => road.auth.logout())
  expect((await service.state()).sessions.filter(session => !session.ended)).toEqual([])
})

test('without the service people go on, and are confirmed when it is back', async ({
  openRoad,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|API request failed/)
  const page = await openRoad()
  await page.route('**/auth/me', route => route.abort())
  await page.evaluate(() => road.auth.checkAuth())
  expect(await state(page)).toMatchObject({ state: 'offline-cached', name: 'Анна Соколова' })
  await page.unroute('**/auth/me')
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await expect.poll(() => state(page)).toMatchObject({ state: 'verified' })
})

import type { Page } from '@playwright/test'
import { expect } from '../fixtures'
import { dial, hangUp, hearsTheOther, isOver, key, received, talk, test } from './callSteps'

const says = (page: Page, status: string) =>
  expect(page.getByRole('status').filter({ hasText: status })).toBeVisible({ timeout: 30_000 })

/**
 * Between this page and the other device; the service stays within reach. The browser only disturbs lines that were
 * opened under its watch, so it has to begin before the call.
 */
async function watchWay(page: Page) {
  const browser = await page.context().newCDPSession(page)
  const disturb = (packetLoss: number) =>
    browser.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 1,
      downloadThroughput: 1e7,
      uploadThroughput: 1e7,
      packetLoss,
    })
  await browser.send('Network.enable')
  await disturb(0)
  return { cut: () => disturb(100), mend: () => disturb(0) }
}

test('the service goes away for ten seconds, and the talk goes on', async ({ anna, igor, service }) => {
  await talk(anna, igor)

  await service.sockets('refuse')
  await service.sockets('cut')
  await expect.poll(() => service.connectedPeople()).toEqual([])
  const { packets } = await received(anna)
  // A voice comes in fifty packets a second.
  await expect
    .poll(async () => (await received(anna)).packets, { timeout: 30_000 })
    .toBeGreaterThan(packets + 500)
  for (const page of [anna, igor]) await says(page, 'Подключено')

  await service.sockets('accept')
  await expect.poll(() => service.connectedPeople()).toHaveLength(2)
  await key(igor, 'Завершить').click()
  await isOver(anna, igor)
})

test('who calls while the line loses what that needs reads it, and gets through with the next press', async ({
  anna,
  igor,
  allowErrors,
}) => {
  allowErrors(/ERR_FAILED/)
  const loads: string[] = []
  anna.on('request', request => request.isNavigationRequest() && loads.push(request.url()))
  await anna.route('**/assets/CallRoom-*.js', route => route.abort(), { times: 2 })
  await dial(anna, 'igor')
  await expect(anna.getByText('Нет соединения с сервером звонков')).toBeVisible()
  await dial(anna, 'igor')
  await expect(key(igor, 'Ответить на')).toBeVisible()
  expect(loads).toEqual([])
})

test('the first offer is lost on its way, and both hear each other all the same', async ({
  anna,
  igor,
  service,
}) => {
  const letGo = await service.fault({ path: '/api/v1/calls/*/sdp', hold: true })
  await dial(anna, 'igor')
  await key(igor, 'Ответить на').click()
  await expect.poll(() => igor.evaluate(() => lines.length)).toBe(1)
  await service.sockets('cut', 'igor')
  await letGo()
  for (const page of [anna, igor]) await hearsTheOther(page)
})

test('the way between two phones is lost: both read it, and hear each other again when there is one', async ({
  anna,
  igor,
}) => {
  const way = await watchWay(igor)
  await talk(anna, igor)

  await way.cut()
  for (const page of [anna, igor]) await says(page, 'Переподключение')
  await way.mend()
  for (const page of [anna, igor]) {
    await says(page, 'Подключено')
    await hearsTheOther(page)
  }
})

test('who hangs up while the other can’t hear of it keeps nobody waiting', async ({
  anna,
  igor,
  service,
}) => {
  await talk(anna, igor)
  await service.sockets('refuse', 'anna')
  await service.sockets('cut', 'anna')
  await hangUp(igor)
  await isOver(anna)
})

test('who hangs up on a lost line, and calls anew at once, rings at the other’s', async ({
  anna,
  igor,
  service,
}) => {
  await talk(anna, igor)
  await service.sockets('refuse', 'anna')
  await service.sockets('cut', 'anna')
  await hangUp(igor)
  await dial(igor, 'anna')
  await expect(key(anna, 'Ответить на')).toBeVisible()
})

for (const who of ['hears nothing more', 'has hung up as well'])
  test(`who calls anew before anybody has heard that they hung up rings at the other’s, who ${who}`, async ({
    anna,
    igor,
    service,
  }) => {
    await talk(anna, igor)
    const letGo = await service.fault({ path: '/api/v1/calls/*/end', hold: true })
    await hangUp(igor)
    await dial(igor, 'anna')
    await expect.poll(async () => (await service.state()).calls).toHaveLength(2)
    if (who === 'has hung up as well') await key(anna, 'Завершить').click()
    else await letGo()
    await expect(key(anna, 'Ответить на')).toBeVisible()
  })

test('both turn their cameras on at the same moment, and see each other', async ({ anna, igor, service }) => {
  await talk(anna, igor)

  const offers = { method: 'POST', path: '/api/v1/calls/*/sdp' } as const
  const letGo = await service.fault({ ...offers, times: 2, hold: true })
  await service.forgetReceived()
  for (const page of [anna, igor]) await page.getByRole('button', { name: 'Включить камеру' }).click()
  const offered = async () =>
    (await service.received({ method: 'POST' })).filter(({ path }) => path?.endsWith('/sdp'))
  await expect.poll(offered).toHaveLength(2)
  await letGo()
  for (const page of [anna, igor]) {
    await expect.poll(async () => (await received(page)).pictures).toBeGreaterThan(10)
    await hearsTheOther(page)
  }
})

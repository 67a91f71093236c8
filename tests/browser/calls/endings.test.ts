import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { afterALook } from '../finger'
import { expect } from '../fixtures'
import type { TestService } from '../service'
import { dial, hangUp, hearsTheOther, isOver, key, talk, test } from './callSteps'

/** Why the service thinks that each call has ended; undefined while it goes on. */
const reasons = async (service: TestService) =>
  (await service.state()).calls.map(({ ended_at, reason }) => (ended_at ? reason : undefined))

/** Anna calls, and it rings at Igor's. */
async function ring(anna: Page, igor: Page) {
  await dial(anna, 'igor')
  await expect(key(igor, 'Ответить на')).toBeVisible()
}

test('a call that comes to nothing rings on neither side', async ({ anna, igor, service, allowErrors }) => {
  await test.step('Igor declines it', async () => {
    await ring(anna, igor)
    await key(igor, 'Отклонить').click()
    await expect(anna.getByText('Голосовой звонок отклонён собеседником')).toBeVisible()
    await isOver(anna, igor)
  })
  await test.step('Anna gives it up', async () => {
    await ring(anna, igor)
    await hangUp(anna)
    await isOver(anna, igor)
  })
  await test.step('Anna gives it up before the service has answered', async () => {
    const letGo = await service.fault({ path: '/api/v1/calls/initiate', run: true, hold: true })
    await ring(anna, igor)
    await hangUp(anna)
    await letGo()
    await isOver(anna, igor)
  })
  await test.step('nobody answers', async () => {
    await service.changeConfig({ callRingSeconds: 3 })
    await ring(anna, igor)
    await expect(anna.getByText('Голосовой звонок без ответа')).toBeVisible()
    await isOver(anna, igor)
  })
  expect(await reasons(service)).toEqual(['rejected', 'cancelled', 'cancelled', 'no_answer'])

  await test.step('Igor takes no calls, and Anna reads why it doesn’t ring', async () => {
    allowErrors(/403/, /API request failed/)
    await service.change('users', idOf('igor'), { allow_calls: false })
    await dial(anna, 'igor')
    await expect(anna.getByText('Игорь Мельников не принимает звонки')).toBeVisible()
    await isOver(anna, igor)
  })
})

test('a call that breaks off as it is answered, or on a bad line, leaves nobody in it', async ({
  anna,
  igor,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/, /API request failed/)
  const accept = { path: '/api/v1/calls/*/accept', run: true }
  await test.step('Anna hangs up while Igor accepts', async () => {
    const letGo = await service.fault({ ...accept, hold: true })
    await dial(anna, 'igor')
    await key(igor, 'Ответить на').click()
    await expect(anna.getByRole('status').filter({ hasText: 'Соединение' })).toBeVisible()
    await hangUp(anna)
    await letGo()
    await isOver(anna, igor)
  })
  await test.step('Igor answers, but never hears that it has counted', async () => {
    await service.fault({ ...accept, cut: true, times: 3 })
    await dial(anna, 'igor')
    await key(igor, 'Ответить на').click(afterALook)
    await expect(igor.getByText('Звонок не принят')).toBeVisible()
    await isOver(anna, igor)
  })
  await test.step('Anna hangs up, and the word of it is lost at first', async () => {
    await talk(anna, igor)
    await service.fault({ path: '/api/v1/calls/*/end', cut: true, times: 4 })
    await hangUp(anna)
    await isOver(anna, igor)
  })
  expect(await reasons(service)).toEqual([null, 'error', null])
})

test('whoever’s clock is set back during a call can end it', async ({ openReachable, igor, service }) => {
  const anna = await openReachable('anna', '/', device => device.clock.install())
  await talk(anna, igor)
  await anna.clock.setSystemTime(Date.now() - 3 * 3_600_000)
  await hangUp(anna)
  await isOver(anna, igor)
  expect(await reasons(service)).toEqual([null])
})

test('two call each other at the same moment, and talk', async ({ anna, igor, service, allowErrors }) => {
  allowErrors(/409/, /API request failed/)
  await Promise.all([dial(anna, 'igor'), dial(igor, 'anna')])
  const isOffered = (page: Page) => key(page, 'Ответить на').isVisible()
  await expect.poll(async () => [await isOffered(anna), await isOffered(igor)]).toContain(true)
  for (const page of [anna, igor]) await expect(page.getByText('Звонок не начат')).toBeHidden()
  await key((await isOffered(anna)) ? anna : igor, 'Ответить на').click()
  for (const page of [anna, igor]) await hearsTheOther(page)
  await hangUp(anna)
  await isOver(anna, igor)
  expect(await reasons(service)).toEqual([null])
})

test('a call rings in both windows, and is answered in one', async ({ anna, igor, service }) => {
  const second = await igor.context().newPage()
  await second.goto('/')
  await expect.poll(() => service.connectedPeople()).toHaveLength(3)

  await dial(anna, 'igor')
  await expect(key(second, 'Ответить на')).toBeVisible()
  await key(igor, 'Ответить на').click()
  await isOver(second)
  for (const page of [anna, igor]) await hearsTheOther(page)
})

test('a call rings again after a reload, and the reload of a page ends the talk', async ({
  anna,
  igor,
  service,
}) => {
  await ring(anna, igor)
  await igor.reload()
  await key(igor, 'Ответить на').click()
  await hearsTheOther(anna)

  await anna.reload()
  await isOver(igor, anna)
  expect(await reasons(service)).toEqual(['error'])
})

test.describe('a new release takes the place of the one that Igor has open', () => {
  const loseCallRoom = (igor: Page, times?: number) =>
    igor.route('**/assets/CallRoom-*.js', route => route.fulfill({ status: 404 }), { times })

  test('a call has his page loaded anew, and rings there', async ({ anna, igor, allowErrors }) => {
    allowErrors(/404/, /An incoming call can’t be shown/)
    await loseCallRoom(igor, 2)
    const anew = igor.waitForEvent('load')
    await ring(anna, igor)
    await anew
    await key(igor, 'Ответить на').click()
    for (const page of [anna, igor]) await hearsTheOther(page)
  })

  test('whoever he calls is called by the page that comes', async ({ anna, igor, allowErrors }) => {
    allowErrors(/404/)
    await loseCallRoom(igor, 2)
    const anew = igor.waitForEvent('load')
    await dial(igor, 'anna')
    await anew
    await dial(igor, 'anna')
    await expect(key(anna, 'Ответить на')).toBeVisible()
  })

  test.describe('and his page has been at rest', () => {
    test.use({ savesData: false })

    test('a call rings at once', async ({ anna, openReachable }) => {
      const brought: string[] = []
      const igor = await openReachable('igor', '/', async device => {
        device.on('requestfinished', request => void brought.push(new URL(request.url()).pathname))
      })
      // One part comes after the other: when the map does, that of calls is there, and not only on its way.
      const has = (part: string) => brought.some(path => path.startsWith(`/assets/${part}-`))
      await expect.poll(() => has('MapView')).toBe(true)
      expect(has('CallRoom')).toBe(true)
      await loseCallRoom(igor)
      await ring(anna, igor)
    })
  })
})

test('a call that is given up while nobody can say so stops ringing', async ({ anna, igor, service }) => {
  await ring(anna, igor)
  await service.sockets('refuse', 'igor')
  await service.sockets('cut', 'igor')
  await hangUp(anna)
  await isOver(anna)
  await expect(key(igor, 'Ответить на')).toBeVisible()

  await service.sockets('accept', 'igor')
  await isOver(igor)
})

test('nobody else disturbs a talk', async ({ anna, igor, openReachable }) => {
  await talk(anna, igor)

  const olga = await openReachable('olga')
  await dial(olga, 'igor')
  await expect(key(olga, 'Завершить')).toBeVisible()
  await hearsTheOther(igor)
  await hangUp(olga)
  await isOver(olga)
  await hearsTheOther(anna)
})

test('who answers without a connection to the service may answer again', async ({ anna, igor, service }) => {
  await ring(anna, igor)
  await service.sockets('refuse', 'igor')
  await service.sockets('cut', 'igor')
  await key(igor, 'Ответить на').click()
  await expect(igor.getByText('Нет соединения с сервером звонков')).toBeVisible()

  await service.sockets('accept', 'igor')
  await key(igor, 'Ответить на').click(afterALook)
  for (const page of [anna, igor]) await hearsTheOther(page)
})

test('who has first to allow the microphone can still talk to who is calling', async ({
  anna,
  igor,
  service,
  allowErrors,
}) => {
  allowErrors(/409/, /API request failed/)
  await service.changeConfig({ callOffersWait: false })
  await igor.context().clearPermissions()
  await dial(anna, 'igor')
  await key(igor, 'Ответить на').click()
  await expect(igor.getByText('разрешите Kivrel доступ к микрофону')).toBeVisible()

  await igor.context().grantPermissions(['microphone'])
  await dial(igor, 'anna')
  await key(igor, 'Ответить на').click()
  for (const page of [anna, igor]) await hearsTheOther(page)
})

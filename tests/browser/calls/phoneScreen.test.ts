import type { BrowserContext, Page } from '@playwright/test'
import { expect } from '../fixtures'
import { pretendToBeAPhone } from '../nativeShell'
import type { TestService } from '../service'
import { dial, hangUp, hearsTheOther, isOver, key, test } from './callSteps'

const done = { success: true }
const CallKit = {
  getPendingCallAction: { hasPending: false },
  reportIncomingCall: { success: true, accepted: true, owner: 'native' },
  dismissIncomingCall: done,
  answerCall: done,
  rejectCall: { success: true, rejected: true },
  startActiveCall: done,
  stopActiveCall: done,
  endCall: done,
}
const switched = {
  success: true,
  audioSessionContractVersion: 2,
  modeConfigured: true,
  routeConfirmed: true,
  output: 'speaker',
  sessionGeneration: 1,
}
const AudioSession = {
  activateCallMode: switched,
  deactivateCallMode: done,
  getAvailableOutputs: {
    outputs: ['speaker', 'earpiece'],
    output: 'speaker',
    routeConfirmed: true,
    sessionGeneration: 1,
  },
  setOutput: switched,
}

const withItsOwnScreen =
  (service: TestService, pending: object = { hasPending: false }, happened = {}) =>
  (device: BrowserContext) =>
    pretendToBeAPhone(
      device,
      service,
      { CallKit: { ...CallKit, getPendingCallAction: pending }, AudioSession, PushNotifications: {} },
      happened,
    )

/** What the phone has been asked to do. */
const asked = (phone: Page, operation: string) =>
  phone.evaluate(
    name => nativeCalls.filter(([called]) => called === name).map(([, options]) => options),
    operation,
  )

/** The phone rings; what it knows of the call. */
async function shownCall(phone: Page) {
  await expect.poll(() => asked(phone, 'CallKit.reportIncomingCall')).toHaveLength(1)
  return (await asked(phone, 'CallKit.reportIncomingCall'))[0]!
}

const touch = (phone: Page, action: string, call: object) =>
  phone.evaluate(told => tellNative('CallKit.callAction', told), { action, ...call })

test('somebody answers on the phone’s own screen, and afterwards the phone is as before', async ({
  anna,
  openReachable,
  service,
}) => {
  const phone = await openReachable('igor', '/', withItsOwnScreen(service))
  await dial(anna, 'igor')
  const call = await shownCall(phone)
  expect(call).toMatchObject({ callerName: 'Анна Соколова', callType: 'audio' })
  await touch(phone, 'ANSWER_CALL', call)
  for (const page of [anna, phone]) await hearsTheOther(page)

  await key(anna, 'Завершить').click()
  await isOver(anna, phone)
  const { callId } = call
  await expect.poll(() => asked(phone, 'CallKit.endCall')).toEqual([{ callId }])
  expect(await asked(phone, 'CallKit.stopActiveCall')).toEqual([{ callId }])
  expect(await asked(phone, 'AudioSession.deactivateCallMode')).toEqual([{ sessionGeneration: 1 }])
})

test('who was writing goes on, although the other hung up under an open menu', async ({
  anna,
  openReachable,
  service,
}) => {
  const phone = await openReachable('igor', '/my-chats', withItsOwnScreen(service))
  const search = phone.getByRole('searchbox')
  await search.fill('Ан')
  await dial(anna, 'igor')
  await touch(phone, 'ANSWER_CALL', await shownCall(phone))
  await hearsTheOther(anna)
  await phone.getByRole('button', { name: 'Выбрать аудиовыход' }).click()
  await expect(phone.getByRole('menu')).toBeVisible()
  await hangUp(anna)
  await expect(phone.getByRole('menu')).toBeHidden()
  await expect(search).toBeFocused()
})

test('somebody declines on the phone’s own screen', async ({ anna, openReachable, service }) => {
  const phone = await openReachable('igor', '/', withItsOwnScreen(service))
  await dial(anna, 'igor')
  await touch(phone, 'DECLINE_CALL', await shownCall(phone))
  await isOver(anna, phone)
  expect((await service.state()).calls).toMatchObject([{ reason: 'rejected' }])
})

test('who hangs up on the phone’s own screen leaves nobody in the call', async ({
  anna,
  openReachable,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/, /API request failed/)
  const phone = await openReachable('igor', '/', withItsOwnScreen(service))
  const call = async () => {
    await dial(anna, 'igor')
    const isShown = async () => (await asked(phone, 'CallKit.reportIncomingCall')).length
    const before = await isShown()
    await expect.poll(isShown).toBe(before + 1)
    return (await asked(phone, 'CallKit.reportIncomingCall')).at(-1)!
  }

  await test.step('in the middle of it, and the word of it is lost at first', async () => {
    const talk = await call()
    await touch(phone, 'ANSWER_CALL', talk)
    for (const page of [anna, phone]) await hearsTheOther(page)
    await service.fault({ path: '/api/v1/calls/*/end', cut: true, times: 4 })
    await touch(phone, 'CALL_ENDED', talk)
    await isOver(anna, phone)
  })
  await test.step('while the page is still answering', async () => {
    const begun = await call()
    const letGo = await service.fault({ path: '/api/v1/calls/*/accept', run: true, hold: true })
    await touch(phone, 'ANSWER_CALL', begun)
    await expect(anna.getByRole('status').filter({ hasText: 'Соединение' })).toBeVisible()
    await touch(phone, 'CALL_ENDED', begun)
    await isOver(anna, phone)
    await letGo()
  })
  await test.step('but it rings on for other devices until somebody has answered', async () => {
    await touch(phone, 'CALL_ENDED', await call())
    await isOver(phone)
    await expect(key(anna, 'Завершить')).toBeVisible()
  })
  const ends = (await service.state()).calls.map(({ ended_at, reason }) => (ended_at ? reason : 'rings'))
  expect(ends).toEqual([null, null, 'rings'])
})

/** Somebody whose application isn't open yet. */
async function callIgor(anna: Page, service: TestService) {
  await dial(anna, 'igor')
  const ringing = async () => (await service.state()).calls.map(({ id }) => id)
  await expect.poll(ringing).toHaveLength(1)
  return (await ringing())[0]!
}

test('somebody answers on the phone while the application isn’t open yet', async ({
  anna,
  openReachable,
  service,
}) => {
  const callId = await callIgor(anna, service)
  const answered = { hasPending: true, action: 'CALL_ANSWERED', callId, callerName: 'Анна Соколова' }
  const phone = await openReachable('igor', '/', withItsOwnScreen(service, answered))
  for (const page of [anna, phone]) await hearsTheOther(page)
  await key(phone, 'Завершить').click()
  await isOver(anna, phone)
})

for (const [before, missing] of [
  ['listens to the phone', 'usePhoneCalls'],
  ['has the call', 'CallRoom'],
])
  test(`who answers there and hangs up before the page ${before} is not drawn into it`, async ({
    anna,
    openReachable,
    service,
  }) => {
    const callId = await callIgor(anna, service)
    const answered = { hasPending: true, action: 'ANSWER_CALL', callId }
    const phone = await openReachable('igor', '/', async device => {
      await withItsOwnScreen(service, answered)(device)
      await device.route(`**/assets/${missing}-*.js`, async route => {
        const page = device.pages()[0]!
        await expect.poll(() => asked(page, 'CallKit.answerCall')).toHaveLength(1)
        await touch(page, 'CALL_ENDED', { callId })
        await route.continue()
      })
    })
    await isOver(anna, phone)
    expect((await service.state()).calls).toMatchObject([{ accepted_at: null }])
  })

/** On its notification, while the application is closed. */
function tapOn(callId: string) {
  const data = { type: 'incoming_call', call_id: callId, caller_name: 'Анна Соколова' }
  return { 'PushNotifications.pushNotificationActionPerformed': { notification: { id: '1', data } } }
}

test('a call rings whose notification is tapped, unless it is over', async ({
  anna,
  openReachable,
  service,
}) => {
  const callId = await callIgor(anna, service)
  const phone = await openReachable('igor', '/', withItsOwnScreen(service, undefined, tapOn(callId)))
  await expect(key(phone, 'Ответить на')).toBeVisible()
  await key(anna, 'Завершить').click()
  await isOver(anna, phone)

  // On a line as slow as that it has rung in vain before.
  const restore = await service.fault({ path: '/api/v1/calls/active', times: 0, delayMs: 2000 })
  await phone.reload()
  await expect(phone).toHaveURL('/notifications')
  await restore()
  const told = phone.waitForResponse('**/calls/active')
  await phone.reload()
  await told
  await isOver(phone)
  expect(await asked(phone, 'CallKit.reportIncomingCall')).toEqual([])
})

test('an older application, which has no such screen, rings and talks like a browser', async ({
  anna,
  openReachable,
  service,
}) => {
  await callIgor(anna, service)
  const phone = await openReachable('igor', '/', device => pretendToBeAPhone(device, service, {}))
  await key(phone, 'Ответить на').click()
  for (const page of [anna, phone]) await hearsTheOther(page)
})

test('a tapped call is answered before the service has said who is signed in', async ({
  anna,
  openAs,
  service,
}) => {
  const tap = tapOn(await callIgor(anna, service))
  const phone = await openAs('igor', 'about:blank')
  await withItsOwnScreen(service, undefined, tap)(phone.context())
  const release = await service.fault({ path: '/api/v1/auth/me', hold: true, times: 0 })
  await phone.goto('/')
  await key(phone, 'Ответить на').click()
  await hearsTheOther(anna)
  await release()
  await hangUp(anna)
})

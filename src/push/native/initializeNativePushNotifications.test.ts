import { beforeEach, expect, it, vi } from 'vitest'

const phone = vi.hoisted(() => ({
  addListener: vi.fn(),
  checkPermissions: vi.fn(),
  requestPermissions: vi.fn(),
  register: vi.fn(),
}))
const bridge = vi.hoisted(() => ({
  isAvailable: () => true,
  getPendingToken: vi.fn(),
  acknowledgePendingToken: vi.fn(),
}))
const registerTokenWithBackend = vi.hoisted(() => vi.fn())
vi.mock('@/phone/pushPlugin', () => ({ pushPlugin: phone }))
vi.mock('@/server/push/nativePushTokenBridge', () => ({ nativePushTokenBridge: bridge }))
vi.mock('../registerTokenWithBackend', () => ({ registerTokenWithBackend }))

let start: () => Promise<boolean>
let changeSignIn: () => void
const listened = () => phone.addListener.mock.calls.map(([event]) => event)
const tell = (event: string, told: object) =>
  phone.addListener.mock.calls.find(([name]) => name === event)![1](told)

beforeEach(async () => {
  vi.resetAllMocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  phone.addListener.mockResolvedValue({})
  phone.checkPermissions.mockResolvedValue({ receive: 'granted' })
  bridge.getPendingToken.mockResolvedValue({ hasPending: false })
  registerTokenWithBackend.mockResolvedValue(true)
  // A page of its own.
  vi.resetModules()
  start = (await import('./initializeNativePushNotifications')).initializeNativePushNotifications
  changeSignIn = (await import('@/lib/useLatest')).endEveryRun
})

it('hears taps before it asks, and asks once although the question has it started again', async () => {
  let answer = (_: object) => {}
  phone.checkPermissions.mockResolvedValue({ receive: 'prompt' })
  phone.requestPermissions.mockReturnValue(new Promise(resolve => (answer = resolve)))
  const starts = [start()]
  await vi.waitFor(() => expect(phone.requestPermissions).toHaveBeenCalled())
  expect(listened()).toEqual(['pushNotificationActionPerformed', 'pushNotificationReceived'])

  starts.push(start())
  answer({ receive: 'granted' })
  expect(await Promise.all(starts)).toEqual([true, true])
  expect(phone.requestPermissions).toHaveBeenCalledTimes(1)
  expect(phone.register).toHaveBeenCalledTimes(1)
})

it('starts anew for the next person, and no more for the one before', async () => {
  let answer = (_: object) => {}
  phone.checkPermissions.mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
  const before = start()
  changeSignIn()
  expect(await start()).toBe(true)
  answer({ receive: 'granted' })
  expect(await before).toBe(false)
  expect(phone.register).toHaveBeenCalledTimes(1)
})

it.each([
  ['prompt', 1],
  ['denied', 0],
  ['prompt-with-rationale', 0],
])('respects a refusal: %s', async (receive, questions) => {
  phone.checkPermissions.mockResolvedValue({ receive })
  phone.requestPermissions.mockResolvedValue({ receive: 'denied' })
  expect(await start()).toBe(false)
  expect(phone.requestPermissions).toHaveBeenCalledTimes(questions)
  expect(phone.register).not.toHaveBeenCalled()
})

it('tries again what has failed, and hears nothing twice', async () => {
  phone.addListener.mockResolvedValueOnce({}).mockRejectedValueOnce(new Error('not yet'))
  expect(await start()).toBe(false)
  expect([await start(), await start()]).toEqual([true, true])
  expect(listened()).toEqual([
    'pushNotificationActionPerformed',
    'pushNotificationReceived',
    'pushNotificationReceived',
    'registration',
    'registrationError',
  ])
})

it('registers each token that comes, but no empty one', async () => {
  await start()
  tell('registration', { value: ' token ' })
  tell('registration', { value: ' ' })
  expect(registerTokenWithBackend.mock.calls).toEqual([['token']])
})

it.each([true, false])('has the phone keep a token until it is registered: %s', async isRegistered => {
  registerTokenWithBackend.mockResolvedValue(isRegistered)
  bridge.getPendingToken.mockResolvedValue({ hasPending: true, token: 'kept', revision: 0 })
  expect(await start()).toBe(true)
  expect(registerTokenWithBackend).toHaveBeenCalledExactlyOnceWith('kept')
  expect(bridge.acknowledgePendingToken.mock.calls).toEqual(isRegistered ? [[{ revision: 0 }]] : [])
})

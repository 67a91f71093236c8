import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { pretendToBeAPhone } from '../nativeShell'
import { bothConnected, dial, hearsTheOther, openDevices, watchMedia } from './callSteps'

test.use({ permissions: ['microphone', 'camera'] })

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

const asked = (phone: Page, operation: string) =>
  phone.evaluate(
    name => nativeCalls.filter(([called]) => called === name).map(([, options]) => options),
    operation,
  )

test('somebody answers on the phone’s own screen, and the phone lets the call go afterwards', async ({
  page: anna,
  signIn,
  openAs,
  service,
}) => {
  await watchMedia(anna.context())
  await signIn(anna, 'anna')
  await anna.goto('/')
  const phone = await openAs('igor')
  await watchMedia(phone.context())
  await pretendToBeAPhone(phone.context(), service, { CallKit, AudioSession })
  await phone.reload()
  await bothConnected(service, 'anna', 'igor')

  await dial(anna, 'igor')
  await expect.poll(() => asked(phone, 'CallKit.reportIncomingCall')).toHaveLength(1)
  const [call] = await asked(phone, 'CallKit.reportIncomingCall')
  expect(call).toMatchObject({ callerName: 'Анна Соколова', callType: 'audio' })
  await phone.evaluate(call => tellNative('CallKit.callAction', { action: 'ANSWER_CALL', ...call }), call)
  for (const page of [anna, phone]) await hearsTheOther(page)

  await anna.getByRole('button', { name: 'Завершить звонок' }).click()
  await expect.poll(() => asked(phone, 'CallKit.endCall')).toEqual([{ callId: call!.callId }])
  expect(await asked(phone, 'CallKit.stopActiveCall')).toEqual([{ callId: call!.callId }])
  expect(await asked(phone, 'AudioSession.deactivateCallMode')).toEqual([{ sessionGeneration: 1 }])
  expect(await openDevices(phone)).toEqual([])
})

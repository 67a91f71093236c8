import { beforeEach, expect, it, vi } from 'vitest'
import { createAudioSession, readAudioSessionResult, type AudioOutputs } from './audioSession'

const phone = vi.hoisted(() => ({
  isThere: true,
  activateCallMode: vi.fn(),
  deactivateCallMode: vi.fn(),
  setOutput: vi.fn(),
  addListener: vi.fn(),
}))
vi.mock('@/lib/nativeShell', () => ({ hasNativePlugin: () => phone.isThere, nativePlugin: () => phone }))

const session = (sessionGeneration: number) => ({
  success: true,
  audioSessionContractVersion: 2,
  modeConfigured: true,
  routeConfirmed: true,
  sessionGeneration,
})
const legacy = { success: true, outputRouted: true }
let audio: ReturnType<typeof createAudioSession>

beforeEach(() => {
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  phone.isThere = true
  phone.activateCallMode.mockResolvedValue(session(1))
  phone.deactivateCallMode.mockResolvedValue({ success: true })
  phone.setOutput.mockResolvedValue({ success: true })
  phone.addListener.mockResolvedValue({})
  audio = createAudioSession()
})

/** The phone answers when the test says so. */
function slowActivation() {
  let arrive = (_reply: object) => {}
  phone.activateCallMode.mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  return arrive
}

it.each([
  ['a new one', session(7), 7],
  ['an old one', legacy, 0],
])('gives back a session that comes after the call is over: %s', async (_, late, sessionGeneration) => {
  const arrive = slowActivation()
  const activation = audio.activateCallMode()
  await audio.deactivateCallMode()
  arrive(late)
  expect(await activation).toMatchObject({ stale: true })
  expect(phone.deactivateCallMode).toHaveBeenLastCalledWith({ sessionGeneration })
  expect(phone.deactivateCallMode).toHaveBeenCalledTimes(2)
})

it('gives back a session that has come about only by half', async () => {
  phone.activateCallMode.mockResolvedValue({ ...session(4), success: false, routeConfirmed: false })
  await audio.activateCallMode()
  expect(await audio.setOutput('speaker')).toMatchObject({ success: false })
  await audio.deactivateCallMode()
  expect(phone.deactivateCallMode).toHaveBeenLastCalledWith({ sessionGeneration: 4 })
})

it('keeps the session of the next call when that of the one before comes late', async () => {
  const arrive = slowActivation()
  const first = audio.activateCallMode()
  phone.activateCallMode.mockResolvedValue(session(2))
  await audio.activateCallMode('video')
  arrive(session(1))
  await first
  expect(audio.activeSessionGeneration).toBe(2)
  expect(phone.deactivateCallMode.mock.calls).toEqual([[{ sessionGeneration: 1 }]])
})

it('tells of outputs only for the session of now, and everybody', async () => {
  const heard: string[] = []
  audio.onOutputsChanged(() => {
    throw new Error('broken')
  })
  const stop = audio.onOutputsChanged(({ output }) => heard.push(output!))
  expect(phone.addListener).toHaveBeenCalledTimes(1)
  const change = (output: string, sessionGeneration: number) =>
    phone.addListener.mock.lastCall![1]({ output, sessionGeneration } as AudioOutputs)

  change('before', 1)
  await audio.activateCallMode()
  change('earpiece', 1)
  change('another session', 2)
  stop()
  change('nobody listens', 1)
  expect(heard).toEqual(['earpiece'])
})

it('sends the sound elsewhere only during a session, and names it where the phone knows names', async () => {
  expect(await audio.setOutput('earpiece')).toMatchObject({ success: false, output: 'earpiece' })
  expect(phone.setOutput).not.toHaveBeenCalled()
  await audio.activateCallMode()
  await audio.setOutput('earpiece')
  phone.activateCallMode.mockResolvedValue(legacy)
  await audio.activateCallMode()
  expect(await audio.setOutput('bluetooth')).toMatchObject({ output: 'bluetooth', outputRouted: true })
  expect(phone.setOutput.mock.calls).toEqual([
    [{ output: 'earpiece', sessionGeneration: 1 }],
    [{ output: 'bluetooth' }],
  ])
})

it('gives the assistant a session of its own', async () => {
  await audio.activateCallMode()
  phone.activateCallMode.mockResolvedValue(session(5))
  expect(await audio.activateAssistantCallMode('assistant-voice:short')).toEqual({ success: false })
  expect(await audio.activateAssistantCallMode('assistant-voice:long_enough')).toEqual(session(5))
  expect(await audio.releaseCallModeGeneration(5)).toEqual({ success: true })
  expect(audio.activeSessionGeneration).toBe(1)
  for (const generation of [0, -1, 1.5])
    expect(await audio.releaseCallModeGeneration(generation)).toEqual({ success: false })
  await audio.releaseCallModeGeneration(1)
  expect(audio.activeSessionGeneration).toBe(0)
})

it.each([
  [session(3), true],
  [{ ...session(3), audioSessionContractVersion: '2' }, true],
  [{ ...session(3), success: false, routeConfirmed: false, routePending: true }, true],
  [{ ...session(3), routeConfirmed: false }, false],
  [{ ...session(3), modeConfigured: false }, false],
  [legacy, true],
  [{ success: true }, false],
])('reads from %j whether the phone is switched: %s', (reply, active) =>
  expect(readAudioSessionResult(reply as typeof legacy)).toMatchObject({ active }),
)

it('has nothing to switch in a browser, or in an older application', async () => {
  phone.isThere = false
  audio = createAudioSession()
  expect(readAudioSessionResult(await audio.activateCallMode())).toMatchObject({
    active: true,
    sessionGeneration: 1,
  })
  expect(await audio.getAvailableOutputs()).toMatchObject({ outputs: ['speaker'], routeConfirmed: true })
  expect(await audio.activateAssistantCallMode('assistant-voice:long_enough')).toEqual({ success: false })
  expect(await audio.deactivateCallMode()).toEqual({ success: true })
  expect(phone.activateCallMode).not.toHaveBeenCalled()
})

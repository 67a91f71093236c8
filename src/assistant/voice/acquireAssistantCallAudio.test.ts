import { beforeEach, expect, it, vi } from 'vitest'
import { createLifetime } from '@/lib/createLifetime'
import { audioSession, type AudioOutputs } from '@/phone/audioSession'
import { acquireAssistantCallAudio } from './acquireAssistantCallAudio'

const shell = vi.hoisted(() => ({ isNativeShell: vi.fn() }))
vi.mock('@/lib/nativeShell', async original => ({ ...(await original<object>()), ...shell }))

const OWNER = 'assistant-voice:0123456789abcdef'
const reply = {
  success: true,
  audioSessionContractVersion: 2,
  modeConfigured: true,
  routeConfirmed: true,
  audioSessionOwnerContractVersion: 1,
  sessionOwner: OWNER,
  sessionGeneration: 7,
}
const activate = vi.fn()
const release = vi.fn()
beforeEach(() => {
  shell.isNativeShell.mockReturnValue(true)
  const outputs = { audioSessionOwnerContractVersion: 1 } as AudioOutputs
  vi.spyOn(audioSession, 'getAvailableOutputs').mockResolvedValue(outputs)
  vi.spyOn(audioSession, 'activateAssistantCallMode').mockImplementation(activate.mockReset())
  vi.spyOn(audioSession, 'releaseCallModeGeneration').mockImplementation(release.mockReset())
})

it('switches the phone to the talk until that is over, and no browser', async () => {
  const talk = createLifetime(() => {})
  activate.mockResolvedValue(reply)
  await acquireAssistantCallAudio(talk, OWNER)
  expect(release).not.toHaveBeenCalled()
  talk.end()
  expect(release.mock.calls).toEqual([[7]])

  shell.isNativeShell.mockReturnValue(false)
  await acquireAssistantCallAudio(
    createLifetime(() => {}),
    OWNER,
  )
  expect(activate).toHaveBeenCalledOnce()
})

it.each([
  ['is refused', { success: false }, []],
  ['is somebody else’s', { ...reply, sessionOwner: 'call' }, []],
  ['has been overtaken', { ...reply, stale: true }, [[7]]],
  ['has come about only by half', { ...reply, modeConfigured: false }, [[7]]],
])('doesn’t begin where the phone’s session %s, and gives back its own', async (_, answer, released) => {
  const talk = createLifetime(() => {})
  activate.mockResolvedValue(answer)
  await expect(acquireAssistantCallAudio(talk, OWNER)).rejects.toThrow('ASSISTANT_NATIVE_AUDIO_UNAVAILABLE')
  talk.end()
  expect(release.mock.calls).toEqual(released)
})

it('gives back a session that comes after the end', async () => {
  const talk = createLifetime(() => {})
  activate.mockImplementation(async () => {
    talk.end()
    return reply
  })
  await acquireAssistantCallAudio(talk, OWNER)
  expect(release.mock.calls).toEqual([[7]])
})

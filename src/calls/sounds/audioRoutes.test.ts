import { expect, it, vi } from 'vitest'
import {
  assertCallAudioSessionActive,
  chooseAudioOutput,
  normalizeAudioOutputsSnapshot,
  retryAudioRoute,
} from './audioRoutes'

it('reads the outputs that a phone lists, in their order', () => {
  const told = { outputs: ['bluetooth', ' SPEAKER', 'hdmi', 'bluetooth'], output: 'Bluetooth' }
  expect(normalizeAudioOutputsSnapshot({ ...told, routeConfirmed: true, sessionGeneration: 3 })).toEqual({
    outputs: ['speaker', 'bluetooth'],
    selectedOutput: 'bluetooth',
    routeConfirmed: true,
    sessionGeneration: 3,
  })
  expect(normalizeAudioOutputsSnapshot({ output: 'earpiece', routeConfirmed: true })).toEqual({
    outputs: ['speaker'],
    selectedOutput: null,
    routeConfirmed: false,
    sessionGeneration: 0,
  })
})

it.each([
  ['headphones, plugged in just now', 'speaker', ['speaker', 'headphones'], 'headphones', [], 'headphones'],
  [
    'the wish, with headphones there all along',
    'speaker',
    ['speaker', 'headphones'],
    'headphones',
    ['headphones'],
    'speaker',
  ],
  [
    'the ear, once Bluetooth is gone',
    'bluetooth',
    ['speaker', 'earpiece'],
    'speaker',
    ['bluetooth'],
    'earpiece',
  ],
  ['what is left', 'bluetooth', ['headphones'], null, ['bluetooth'], 'headphones'],
] as const)('chooses %s', (_, desired, outputs, selectedOutput, previousOutputs, chosen) => {
  const snapshot = { outputs: [...outputs], selectedOutput }
  expect(chooseAudioOutput(desired, snapshot, { previousOutputs })).toBe(chosen)
})

it.each([
  [true, { success: true, modeConfigured: true, routeConfirmed: true }],
  [true, { success: false, modeConfigured: true, routeConfirmed: false, routePending: true }],
  [false, { success: false, routeConfirmed: false, routePending: true, error: 'busy' }],
])('takes the phone for switched to a talk: %s', (isActive, reply) => {
  const check = () =>
    assertCallAudioSessionActive({ audioSessionContractVersion: 2, ...reply }, { isNative: true })
  if (isActive) expect(check()).toBe(true)
  else expect(check).toThrow('busy')
})

it('sets a route again and again, and counts how it ends', async () => {
  vi.useFakeTimers()
  const applyRoute = vi.fn(async () => applyRoute.mock.calls.length > 4)
  const routed = retryAudioRoute({ isCurrent: () => true, applyRoute })
  await vi.advanceTimersByTimeAsync(5499)
  expect(applyRoute).toHaveBeenCalledTimes(4)
  await vi.advanceTimersByTimeAsync(1)
  await expect(routed).resolves.toBe(true)
  vi.useRealTimers()
})

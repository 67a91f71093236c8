import { expect, it, vi } from 'vitest'
import { transitionHelperAvailability } from './helperAvailability'

const steps = () => {
  const log: string[] = []
  const step = (name: string, mode?: string) => async () => {
    log.push(name)
    return { success: true, mode }
  }
  return {
    log,
    startTracking: step('start', 'web'),
    confirmTracking: step('confirm'),
    stopTracking: step('stop'),
    persistAvailability: vi.fn(async (available: boolean) => {
      log.push(available ? 'ready' : 'withdrawn')
      return { data: { is_available_to_help: available } as object }
    }),
  }
}

it('shows nobody as ready whose position doesn’t arrive', async () => {
  const all = steps()
  expect(await transitionHelperAvailability({ ...all, enabled: true })).toMatchObject({
    success: true,
    enabled: true,
    response: { data: { is_available_to_help: true } },
    // Who counts new helpers wants to see it.
    confirmation: { success: true },
  })
  expect(all.log).toEqual(['start', 'ready', 'confirm'])
  for (const [change, stage, log] of [
    [{ startTracking: () => Promise.reject(new Error()) }, 'tracking', []],
    [{ startTracking: async () => ({ success: true, mode: 'foreground-only' }) }, 'tracking', ['stop']],
    [{ persistAvailability: async () => ({ data: {} }) }, 'profile', ['start', 'stop']],
    [
      { confirmTracking: async () => ({ success: false }) },
      'delivery',
      ['start', 'ready', 'withdrawn', 'stop'],
    ],
  ] as const) {
    const some = steps()
    const outcome = await transitionHelperAvailability({ ...some, ...change, enabled: true })
    expect(outcome).toMatchObject({ success: false, stage })
    expect(some.log, stage).toEqual(log)
  }
})

it('sends nobody’s position on after they have withdrawn', async () => {
  const all = steps()
  expect(await transitionHelperAvailability({ ...all, enabled: false })).toMatchObject({
    success: true,
    enabled: false,
  })
  expect(all.log).toEqual(['withdrawn', 'stop'])
  const unsaved = { ...steps(), persistAvailability: () => Promise.reject(new Error()) }
  expect(await transitionHelperAvailability({ ...unsaved, enabled: false })).toMatchObject({
    enabled: true,
    stage: 'profile',
  })
  const running = { ...steps(), stopTracking: async () => ({ success: false }) }
  expect(await transitionHelperAvailability({ ...running, enabled: false })).toMatchObject({
    stage: 'tracking-stop',
  })
})

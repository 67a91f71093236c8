import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from '@/server/sounds/criticalAudioSession'
import type { OtaEvent } from './otaUpdates'

const phone = vi.hoisted(() => ({ updater: {} as ReturnType<typeof createUpdater> }))
vi.mock('@/lib/nativeShell', () => ({ hasNativePlugin: () => true, nativePlugin: () => phone.updater }))

const START = Date.parse('2026-05-01T10:00:00Z')
const running = { id: 'running', version: '1.3.10' }
const newer = { id: 'newer', version: '1.3.11' }

const answer = (reply: unknown) => vi.fn(async (_options?: object): Promise<unknown> => reply)

function createUpdater({ active = running as object, builtin = '1.3.0', queued = null as object | null }) {
  return {
    addListener: vi.fn(async (_name: string, _handler: (payload: object) => void) => {}),
    notifyAppReady: answer({}),
    current: answer({ bundle: active, native: builtin }),
    getBuiltinVersion: answer({ version: builtin }),
    getNextBundle: answer(queued),
    getLatest: answer({}),
    download: answer(newer),
    next: answer({}),
    set: answer({}),
    reload: answer({}),
    reset: answer({}),
    setMultiDelay: vi.fn(async (_: { delayConditions: { value: string }[] }): Promise<unknown> => ({})),
    cancelDelay: answer({}),
  }
}

/** Starts the application on a phone in this state. */
async function start(
  state: Parameters<typeof createUpdater>[0] = {},
  prepare = (_: typeof phone.updater) => {},
) {
  const updater = (phone.updater = createUpdater(state))
  prepare(updater)
  vi.resetModules()
  const updates = await import('./otaUpdates')
  await updates.bootstrapOtaUpdates()
  const events: OtaEvent[] = []
  updates.subscribeOtaEvents(event => events.push(event))
  const tell = (name: string, payload = {}) =>
    updater.addListener.mock.calls.find(([listened]) => listened === name)![1](payload)
  return { updater, updates, events, tell }
}

beforeEach(() => {
  vi.useFakeTimers({ now: START })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  delete window.__pendingIncomingCall
})

it.each([
  ['1.3.10', '1.3.12', true],
  ['1.3.12', '1.3.12', false],
  ['nightly', '1.3.12', false],
])('on bundle %s over a built-in %s goes back: %s', async (version, builtin, isReset) => {
  const { updater } = await start({ active: { id: 'running', version }, builtin })
  expect(updater.notifyAppReady).toHaveBeenCalled()
  expect(updater.reset.mock.calls).toEqual(isReset ? [[{ toLastSuccessful: false }]] : [])
})

it('does not go back to the built-in bundle during a call', async () => {
  window.__pendingIncomingCall = {}
  const { updater } = await start({ builtin: '1.3.12' })
  expect(updater.reset).not.toHaveBeenCalled()
})

it.each([
  ['a newer bundle', newer, true],
  ['the built-in bundle', { id: 'builtin' }, false],
  ['the running bundle', running, false],
  ['the same version once more', { ...running, id: 'other' }, false],
  ['a version before the built-in one', { id: 'old', version: '1.2.9' }, false],
])('announces %s', async (_, queued, isAnnounced) => {
  const { events, updates } = await start({ queued })
  expect(events).toEqual(isAnnounced ? [{ type: 'updateQueued', payload: { bundle: queued } }] : [])
  expect(updates.getQueuedOtaBundle()).toEqual(isAnnounced ? queued : undefined)
})

it('waits until the phone has queued what it tells of', async () => {
  const { events, tell, updater } = await start()
  tell('updateAvailable', { bundle: newer })
  await vi.advanceTimersByTimeAsync(250)
  updater.getNextBundle.mockResolvedValue({ bundle: newer })
  await vi.advanceTimersByTimeAsync(50)
  expect(events.map(event => event.type)).toEqual(['updateAvailable', 'updateQueued'])
})

it.each([
  [
    'a call',
    () => {
      const call = claimCriticalAudioSession('call:1')
      return () => releaseCriticalAudioSession(call)
    },
  ],
  [
    'a drive',
    async () => {
      const { isNavigating } = await import('../root/presence')
      isNavigating.value = true
      return () => (isNavigating.value = false)
    },
  ],
])('keeps the phone from switching bundles right after the start and during %s', async (_, begin) => {
  const { updater } = await start()
  const delays = () =>
    updater.setMultiDelay.mock.calls
      .splice(0)
      .map(([{ delayConditions }]) => Date.parse(delayConditions[0]!.value) - Date.now())
  expect(delays()).toEqual([120_000])

  await vi.advanceTimersByTimeAsync(10_000)
  const end = await begin()
  await vi.advanceTimersByTimeAsync(0)
  expect(delays()).toEqual([6 * 3_600_000])
  await vi.advanceTimersByTimeAsync(20_000)
  expect(updater.cancelDelay).not.toHaveBeenCalled()
  end()
  await vi.advanceTimersByTimeAsync(0)
  expect(updater.cancelDelay).toHaveBeenCalledTimes(1)
})

it('a call that ends right after the start does not let the phone switch', async () => {
  const { updater } = await start()
  releaseCriticalAudioSession(claimCriticalAudioSession('call:1'))
  await vi.advanceTimersByTimeAsync(29_999)
  expect(updater.cancelDelay).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(updater.cancelDelay).toHaveBeenCalledTimes(1)
})

it('starts on phones that can’t put the switch off, and on those whose updates fail', async () => {
  const missing = codedError('UNIMPLEMENTED')
  const old = await start({}, updater => updater.setMultiDelay.mockRejectedValue(missing))
  expect(old.updater.notifyAppReady).toHaveBeenCalled()
  expect(console.warn).not.toHaveBeenCalled()

  const broken = await start({}, updater => updater.notifyAppReady.mockRejectedValue(new Error('no answer')))
  expect(broken.events).toEqual([{ type: 'bootstrapFailed', payload: { message: 'no answer' } }])
})

it('neither start nor restart wait for a phone that never puts the switch off', async () => {
  const silence = new Promise(() => {})
  const { updater, updates } = await start({ queued: newer }, updater =>
    updater.setMultiDelay.mockReturnValue(silence),
  )
  expect(updater.notifyAppReady).toHaveBeenCalled()
  void updates.applyOtaUpdate()
  await vi.advanceTimersByTimeAsync(5000)
  expect(updater.set).toHaveBeenCalledWith({ id: 'newer' })
})

it('applies the queued bundle, or reloads without one, but never during a call', async () => {
  const { updater, updates } = await start({ queued: newer })
  window.__pendingIncomingCall = {}
  await expect(updates.applyOtaUpdate()).rejects.toMatchObject({ code: 'OTA_CRITICAL_SESSION' })
  expect(updater.cancelDelay).not.toHaveBeenCalled()

  delete window.__pendingIncomingCall
  await updates.applyOtaUpdate()
  expect(updater.set).toHaveBeenCalledWith({ id: 'newer' })
  expect(updater.reload).not.toHaveBeenCalled()
  updater.getNextBundle.mockRejectedValue(new Error('no answer'))
  await updates.applyOtaUpdate()
  expect(updater.reload).toHaveBeenCalled()
})

it('leaves a call alone that comes between the press and the restart', async () => {
  const { updater, updates } = await start()
  updater.getNextBundle.mockImplementation(async () => {
    window.__pendingIncomingCall = {}
    return newer
  })
  await expect(updates.applyOtaUpdate()).rejects.toMatchObject({ code: 'OTA_CRITICAL_SESSION' })
  expect(updater.set).not.toHaveBeenCalled()
})

const url = 'https://updates.kivrel.example/newer.zip'

it('downloads a newer bundle and queues it', async () => {
  const { updater, updates, events } = await start()
  updater.getLatest.mockResolvedValue({ url, version: '1.3.11', checksum: 'abc' })
  expect(await updates.downloadLatestOtaBundle()).toEqual(newer)
  expect(updater.download).toHaveBeenCalledWith({ url, version: '1.3.11', checksum: 'abc' })
  expect(updater.next).toHaveBeenCalledWith({ id: 'newer' })
  expect(events).toEqual([{ type: 'updateQueued', payload: { bundle: newer } }])

  updater.download.mockResolvedValue({})
  await expect(updates.downloadLatestOtaBundle()).rejects.toThrow('OTA bundle не был загружен')
})

it.each([
  ['the running version', { url, version: '1.3.10' }],
  ['one before the built-in version', { url, version: '1.3.11' }, '1.3.12'],
  ['an unreadable version', { url, version: 'latest' }],
  ['what needs a newer application', { url, version: '2.0.0', breaking: true }],
  ['code from an open road', { url: url.replace('https', 'http'), version: '1.3.11' }],
  ['no address', { version: '1.3.11' }],
])('does not download %s', async (_, latest, builtin = '1.3.0') => {
  const { updater, updates } = await start({
    builtin,
    active: builtin === '1.3.0' ? running : { id: 'builtin' },
  })
  updater.getLatest.mockResolvedValue(latest)
  await expect(updates.downloadLatestOtaBundle()).rejects.toThrow('Новой безопасной OTA-версии нет')
  expect(updater.download).not.toHaveBeenCalled()
})

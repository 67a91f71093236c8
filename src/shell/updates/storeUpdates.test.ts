import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from '@/server/sounds/criticalAudioSession'

const phone = vi.hoisted(() => ({ store: {} as ReturnType<typeof createStore> }))
vi.mock('@/lib/nativeShell', () => ({ hasNativePlugin: () => true, nativePlugin: () => phone.store }))

const UNAVAILABLE = { updateAvailability: 1, installStatus: 0 }
const AVAILABLE = { updateAvailability: 2, installStatus: 0, flexibleAllowed: true, versionCode: 70 }
const DOWNLOADED = { updateAvailability: 3, installStatus: 1 }
const MINUTE = 60_000

function createStore() {
  return {
    checkForUpdate: vi.fn(async (): Promise<object> => UNAVAILABLE),
    startFlexibleUpdate: vi.fn(async () => {}),
    completeFlexibleUpdate: vi.fn(async () => {}),
    addListener: vi.fn(async (_name: string, _handler: (state: object) => void) => {}),
  }
}

/** Starts the application, whose first check the store answers like this. */
async function start(answer: object = UNAVAILABLE) {
  const store = (phone.store = createStore())
  store.checkForUpdate.mockResolvedValue(answer)
  vi.resetModules()
  const { bootstrapRuStoreUpdates, checkRuStoreUpdate } = await import('./storeUpdates')
  bootstrapRuStoreUpdates()
  await vi.advanceTimersByTimeAsync(2500)
  const tell = (state: object) => store.addListener.mock.calls[0]![1](state)
  return { ...store, tell, checkRuStoreUpdate }
}

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const hide = (hidden: boolean) => vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden)

it('asks the store after the start, and on returns a quarter of an hour later, answered or not', async () => {
  const { checkForUpdate, checkRuStoreUpdate } = await start(new Promise(() => {}))
  await vi.advanceTimersByTimeAsync(14 * MINUTE)
  void checkRuStoreUpdate()
  expect(checkForUpdate).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(MINUTE)
  void checkRuStoreUpdate()
  expect(checkForUpdate).toHaveBeenCalledTimes(2)
})

it('starts the download of a version once, even if the store refuses', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { startFlexibleUpdate, checkForUpdate, checkRuStoreUpdate } = await start({
    ...AVAILABLE,
    flexibleAllowed: false,
  })
  expect(startFlexibleUpdate).not.toHaveBeenCalled()
  startFlexibleUpdate.mockRejectedValue(new Error('refused'))
  for (const versionCode of [70, 70, '71']) {
    checkForUpdate.mockResolvedValue({ ...AVAILABLE, versionCode })
    await vi.advanceTimersByTimeAsync(15 * MINUTE)
    await checkRuStoreUpdate()
  }
  expect(startFlexibleUpdate).toHaveBeenCalledTimes(2)
})

it('neither downloads nor installs during a call, and installs after it', async () => {
  const call = claimCriticalAudioSession('call:1')
  const downloading = await start(AVAILABLE)
  expect(downloading.startFlexibleUpdate).not.toHaveBeenCalled()
  const { completeFlexibleUpdate } = await start(DOWNLOADED)
  expect(completeFlexibleUpdate).not.toHaveBeenCalled()
  releaseCriticalAudioSession(call)
  expect(completeFlexibleUpdate).toHaveBeenCalledTimes(1)
})

it('installs what has been downloaded once somebody can see it', async () => {
  const { completeFlexibleUpdate, tell } = await start()
  hide(true)
  tell({ installStatus: 1 })
  expect(completeFlexibleUpdate).not.toHaveBeenCalled()
  hide(false)
  tell({ installStatus: 2 })
  expect(completeFlexibleUpdate).not.toHaveBeenCalled()
  tell({ installStatus: 1 })
  expect(completeFlexibleUpdate).toHaveBeenCalledTimes(1)
})

it('installs on a later return what came while somebody was writing', async () => {
  const { completeFlexibleUpdate, tell, checkForUpdate, checkRuStoreUpdate } = await start()
  const field = document.body.appendChild(document.createElement('textarea'))
  field.value = 'Проколол колесо'
  field.dispatchEvent(new Event('input'))
  tell({ installStatus: 1 })
  expect(completeFlexibleUpdate).not.toHaveBeenCalled()

  field.remove()
  checkForUpdate.mockResolvedValue(DOWNLOADED)
  await vi.advanceTimersByTimeAsync(15 * MINUTE)
  await checkRuStoreUpdate()
  expect(completeFlexibleUpdate).toHaveBeenCalledTimes(1)
})

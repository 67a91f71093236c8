/*
 * Runs the registration of the worker, and the page reloads it causes, against a faked browser,
 * clock and server. Before each test the browser stubs are set anew, with a controller in place
 * and a server that answers 200; a test then changes `status`, the page or the worker and moves
 * the clock on. Outcomes are read from the mocks and the console. The toasts and the navigation
 * flag live in their modules and aren't reset here, so a test that sets them has to clear them.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { claimStaleModuleReload } from '../recovery/reloadMarks'
import { isNavigating } from '../root/presence'
import { useToast } from '../toasts/useToast'
import { registerServiceWorker, startServiceWorker } from './serviceWorker'

/**
 * Vitest moves `vi.mock` calls above the imports, so what their factories use has to be hoisted as
 * well.
 */
const { logMessage, recoverStaleModule, router } = vi.hoisted(() => ({
  logMessage: vi.fn(),
  recoverStaleModule: vi.fn(),
  router: { beforeResolve: vi.fn() },
}))
vi.mock('../router', () => ({ router }))
vi.mock('@/server/reports/errorReporter', () => ({ errorReporter: { logMessage } }))
vi.mock('../recovery/recoverStaleModule', () => ({ recoverStaleModule }))

const { addToast, clearAll } = useToast()
const reload = vi.fn()
const unregister = vi.fn()
const register = vi.fn()
/** What the browser offers pages for their workers. */
let workers: EventTarget
let status: number

beforeEach(() => {
  vi.useFakeTimers()
  sessionStorage.clear()
  for (const mock of [logMessage, recoverStaleModule, reload, unregister, register]) mock.mockReset()
  status = 200
  // A new target for each test leaves the `controllerchange` listeners of earlier tests on the old
  // one. With a controller set, a change counts as a later worker and not as the page's first.
  workers = Object.assign(new EventTarget(), {
    controller: {},
    register,
    getRegistrations: async () => [{ unregister }],
  })
  vi.stubGlobal('navigator', { onLine: true, serviceWorker: workers })
  // On https with the host `localhost`, `startServiceWorker` would return at once.
  vi.stubGlobal('location', { protocol: 'https:', hostname: 'kivrel.example', reload })
  // Reads `status` at each request, so a test can change the server's answer halfway.
  vi.stubGlobal('fetch', async () => new Response(null, { status, statusText: 'Not Supported' }))
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

// The refusals sit close to the pattern's edges: `rejected.` counts only as the whole message, so
// "The operation was rejected" remains an error.
it.each([
  ['a browser without workers', 'rejected.', 'environment'],
  ['closed storage', 'Storage is disabled by the user', 'environment'],
  ['a browser that answers nothing', null, 'environment'],
  ['a broken worker', 'The operation was rejected', 'error'],
  ['a broken update', 'Failed to update a ServiceWorker', 'error, unregistered, reloaded'],
])('takes %s for what it is', async (_, refusal, outcome) => {
  // Without a refusal `register` stays as it was reset and gives undefined, which is the case of
  // no registration.
  if (refusal) register.mockRejectedValue(new Error(refusal))
  await registerServiceWorker()
  // The reload after a broken update is set a full second after the worker is unregistered.
  await vi.advanceTimersByTimeAsync(1000)
  const happened = {
    environment: logMessage.mock.lastCall?.[2].category === 'Environment',
    error: vi.mocked(console.error).mock.calls.length > 0,
    unregistered: unregister.mock.calls.length > 0,
    reloaded: reload.mock.calls.length > 0,
  }
  expect(
    Object.entries(happened)
      .flatMap(([name, has]) => (has ? name : []))
      .join(', '),
  ).toBe(outcome)
})

it('looks for its worker again when there was no network', async () => {
  // Only the first request fails; the next one falls through to the stub from `beforeEach`, which
  // answers 200.
  vi.stubGlobal('fetch', vi.fn(fetch).mockRejectedValueOnce(new TypeError('Failed to fetch')))
  await registerServiceWorker()
  expect(register).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(register).toHaveBeenCalledOnce()
  expect(console.error).not.toHaveBeenCalled()
})

it('tells a missing worker as a fault, whatever the server calls it', async () => {
  status = 404
  await registerServiceWorker()
  // The status text would match the pattern for refusals by the environment, but a 404 is logged
  // before that pattern is asked. Being below 500, it isn't tried again either.
  expect(console.error).toHaveBeenCalledWith('Service Worker недоступен: 404 Not Supported')
  expect([logMessage.mock.calls, register.mock.calls]).toEqual([[], []])
})

describe('another worker in control', () => {
  const change = () => {
    workers.dispatchEvent(new Event('controllerchange'))
    // Moving the clock by nothing still lets the promises behind the reload settle.
    return vi.advanceTimersByTimeAsync(0)
  }
  const load = () => {
    startServiceWorker()
    return change()
  }

  it('reloads the page, but not without end', async () => {
    await load()
    // The listener of the first load is still there, so two handlers ask for a reload now, and the
    // count must stay at one.
    await load() // a tab of another release brings its own worker each time
    expect(reload).toHaveBeenCalledOnce()
    await vi.advanceTimersByTimeAsync(60_000)
    await change() // by a later release, which reaches the page all the same
    expect(reload).toHaveBeenCalledTimes(2)
  })

  it('reloads ever more rarely while servers show different releases', async () => {
    startServiceWorker()
    // Sixty changes, one a minute, may bring six reloads. A fixed pause of a minute between
    // reloads would let far more through.
    for (let minute = 0; minute < 60; minute++) {
      await change()
      await vi.advanceTimersByTimeAsync(60_000)
    }
    expect(reload).toHaveBeenCalledTimes(6)
  })

  it('waits until what somebody writes is sent, and for a line that brings the page back', async () => {
    document.body.innerHTML = '<input type="checkbox" /><input /><input />'
    const [, field, proposal] = document.querySelectorAll('input')
    proposal!.value = '500' // filled in by the application
    field!.value = 'anna@'
    // Only `field` gets an input event. `proposal` keeps its value to the end, and the final
    // reload shows that a value set by code holds nothing up.
    field!.dispatchEvent(new Event('input'))
    await load()
    await vi.advanceTimersByTimeAsync(30_000)
    expect(reload).not.toHaveBeenCalled()
    // From here on the field is gone, and the 502 alone has to hold the reload back.
    status = 502
    field!.remove()
    await vi.advanceTimersByTimeAsync(30_000)
    expect(reload).not.toHaveBeenCalled()
    status = 200
    // Nothing is dispatched here: the waiting reload has to find out by itself that the server
    // answers again.
    await vi.advanceTimersByTimeAsync(2000)
    expect(reload).toHaveBeenCalledOnce()
  })

  // The last three are what `isInUse` looks at itself: the navigation flag, the toasts and an
  // element with `aria-modal`.
  it.each([
    ['a call', (isOn: boolean) => (window.__kivrelCriticalSessionActive = isOn)],
    ['the way', (isOn: boolean) => (isNavigating.value = isOn)],
    [
      'what has come of their press',
      (isOn: boolean) => (isOn ? addToast({ message: 'Сделано', duration: 0 }) : clearAll()),
    ],
    ['a dialog', (isOn: boolean) => (document.body.innerHTML = isOn ? '<p aria-modal="true"></p>' : '')],
  ])('tears nobody from %s', async (_, turn) => {
    turn(true)
    await load()
    await vi.advanceTimersByTimeAsync(600_000)
    expect(reload).not.toHaveBeenCalled()
    // This also clears the shared state for the tests that follow.
    turn(false)
    await vi.advanceTimersByTimeAsync(2000)
    expect(reload).toHaveBeenCalledOnce()
  })

  it('reloads a page that is new here only while nobody looks or has the camera in front of it', async () => {
    // Without a controller at the start, the first change leads to `reloadUnseen` and not to
    // `reloadForWorker`.
    Object.assign(workers, { controller: null })
    const hide = (isHidden: boolean) => {
      vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
      document.dispatchEvent(new Event('visibilitychange'))
      return vi.advanceTimersByTimeAsync(0)
    }
    await load()
    await hide(false)
    document.body.innerHTML = '<input type="file" />'
    await hide(true)
    document.body.innerHTML = ''
    // The file field is gone and the page still hidden, but no timer looks again on this path;
    // only the next `visibilitychange` does.
    await vi.advanceTimersByTimeAsync(600_000)
    expect(reload).not.toHaveBeenCalled()
    await hide(true)
    expect(reload).toHaveBeenCalledOnce()
  })

  it('leaves a page alone that has just recovered from an old release', async () => {
    // A claim for a stale module has to make the worker's own claim fail right after it.
    claimStaleModuleReload()
    await load()
    expect(reload).not.toHaveBeenCalled()
  })
})

it('follows the worker', async () => {
  const installing = new EventTarget()
  // A failed update may only be a warning: as an error it would spoil the count of one at the end.
  const update = vi.fn().mockRejectedValue(new Error('offline'))
  const registration = Object.assign(new EventTarget(), { installing, update })
  register.mockResolvedValue(registration)
  await registerServiceWorker()
  // The version is written out, so this has to change along with `clientVersion`.
  expect(register).toHaveBeenCalledWith('/service-worker.js?v=1.3.367', {
    scope: '/',
    updateViaCache: 'none',
  })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(update).toHaveBeenCalledOnce()

  const tell = (type: string) => workers.dispatchEvent(new MessageEvent('message', { data: { type } }))
  tell('PUSH_NAVIGATION')
  expect(recoverStaleModule).not.toHaveBeenCalled()
  tell('MODULE_404')
  expect(recoverStaleModule).toHaveBeenCalledWith('service worker')

  // Has to come first, as only this event puts the error listener on the installing worker.
  registration.dispatchEvent(new Event('updatefound'))
  installing.dispatchEvent(new Event('error'))
  expect(console.error).toHaveBeenCalledOnce()
})

/*
 * Runs the remote settings against a faked phone bridge and a faked `fetch`: `phone.isNative`
 * chooses which of the two is asked, and the test scripts the answer. Each test builds its own
 * instance, so settings held in memory don't mix. What a fetch or a change saves goes to
 * `localStorage`, though, and a later instance in the same test can find it there; `beforeEach`
 * empties it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createRemoteConfig } from './remoteConfig'

/**
 * Hoisted together with the mocks below, because `remoteConfig.ts` asks for its plugin while it is
 * being loaded.
 */
const phone = vi.hoisted(() => ({
  isNative: false,
  plugin: { fetchConfig: vi.fn(), getConfig: vi.fn(), setValue: vi.fn(), addListener: vi.fn() },
}))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => phone.isNative,
  nativePlugin: () => phone.plugin,
}))

const fetching = vi.fn<typeof fetch>()
beforeEach(() => {
  localStorage.clear()
  phone.isNative = false
  // A promise by default: `init` calls `.catch` on what `addListener` returns, and would throw on
  // undefined.
  for (const operation of Object.values(phone.plugin)) operation.mockReset().mockResolvedValue({})
  // A new response for each call, since a body can be read only once.
  fetching.mockReset().mockImplementation(async () => Response.json({}))
  vi.stubGlobal('fetch', fetching)
})
afterEach(() => void vi.useRealTimers())

// A list is no section, so it takes the place of the whole `ui`. Null is stored, but `get` turns
// it into the fallback. `ui.toString` is inherited, not a setting of its own, so it isn't found.
it.each([
  ['a setting', { ui: { mapStyle: 'dark' } }, { 'ui.mapStyle': 'dark', 'ui.hapticFeedback': true }],
  ['a section of its own', { road: { salt: 3 } }, { 'road.salt': 3, 'ui.hapticFeedback': true }],
  ['a list for a section', { ui: ['dark'] }, { 'ui.hapticFeedback': 'fallback' }],
  ['an empty setting', { ui: { mapStyle: null } }, { 'ui.mapStyle': 'fallback' }],
  ['a way too long', {}, { 'features.voiceCalls.loud': 'fallback', 'ui.toString': 'fallback' }],
  [
    'another address of the service',
    { api: { baseUrl: 'https://elsewhere.example', socketUrl: 'wss://elsewhere.example', timeout: 5 } },
    {
      'api.baseUrl': 'http://localhost:3000/api/v1',
      'api.socketUrl': 'http://localhost:3000',
      'api.timeout': 5,
    },
  ],
  ['nothing usable', [{ ui: { hapticFeedback: false } }], { 'ui.hapticFeedback': true }],
])('takes in %s', async (_, incoming, expected) => {
  const config = createRemoteConfig()
  await config.init()
  config.applyConfig(incoming)
  const read = Object.keys(expected).map(path => [path, config.get(path, 'fallback')])
  expect(Object.fromEntries(read)).toEqual(expected)
})

// `get` doesn't look into the built-in settings by itself; `init` has to put them in place first.
it('has nothing but the fallbacks of its readers before it starts', () => {
  const config = createRemoteConfig()
  expect([config.get('ui.hapticFeedback', 'mine'), config.getSection('ui')]).toEqual(['mine', {}])
})

it('goes on with what it last heard when the service does not answer', async () => {
  fetching.mockResolvedValueOnce(Response.json({ ui: { mapStyle: 'dark' } }))
  await createRemoteConfig().init()

  vi.useFakeTimers()
  fetching.mockImplementation(() => new Promise(() => {}))
  const config = createRemoteConfig()
  const listener = vi.fn()
  config.addListener(listener)
  // Not awaited yet: the request never ends, so only moving the clock to the 10,000 ms deadline
  // lets `init` go on to the saved settings.
  const started = config.init()
  await vi.advanceTimersByTimeAsync(10_000)
  await started
  expect([config.get('ui.mapStyle'), config.get('ui.hapticFeedback')]).toEqual(['dark', true])
  // Listeners are told after a successful fetch, not when saved settings are loaded instead.
  expect(listener).not.toHaveBeenCalled()

  fetching.mockResolvedValue(new Response('', { status: 503 }))
  expect(await config.fetchConfig()).toEqual({ success: false, error: 'Remote config HTTP 503' })
})

it('follows the phone, and tells it of changes made here', async () => {
  phone.isNative = true
  phone.plugin.fetchConfig.mockResolvedValue({ success: true, config: { ui: { mapStyle: 'dark' } } })
  const config = createRemoteConfig()
  const listener = vi.fn()
  // Added before the other listener, so the counts below also show that one that throws doesn't
  // silence the next.
  config.addListener(() => {
    throw new Error('a listener of no use')
  })
  const stopListening = config.addListener(listener)
  await config.init()
  expect(config.get('ui.mapStyle')).toBe('dark')

  const [event, handler] = phone.plugin.addListener.mock.calls[0]!
  handler({ ui: { mapStyle: 'light' } })
  expect([event, config.get('ui.mapStyle')]).toEqual(['configUpdated', 'light'])
  // Once for the fetch in `init`, once for the event of the phone.
  expect(listener).toHaveBeenCalledTimes(2)

  stopListening()
  await config.setValue('ui.colours.road', ['grey'])
  expect(phone.plugin.setValue).toHaveBeenCalledWith({ key: 'ui.colours.road', value: '["grey"]' })
  // The event only changed the settings in memory; `setValue` saves them whole, which brings
  // `light` along and makes the missing `colours` on the way.
  expect(JSON.parse(localStorage.getItem('remote_config')!).ui).toMatchObject({
    mapStyle: 'light',
    colours: { road: ['grey'] },
  })
  expect(listener).toHaveBeenCalledTimes(2)
})

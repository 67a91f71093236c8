/*
 * Checks when a failing map gives way to the streets, and what is reported on the way. `watch`
 * fires Leaflet's events on a bare layer, the fake clock then passes the five seconds of patience,
 * and `told` reads the reports back from the mocked fetch. The last two tests call the diagnostics
 * directly: how often a fault is told, and which elements count as covering the map.
 */
import { tileLayer } from 'leaflet'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { MAP_THEMES, type MapThemeId } from './mapThemes'

const fetch = vi.fn(async () => new Response())

beforeEach(() => {
  // The pictures found missing are remembered in a module variable, so each test needs modules of
  // its own.
  vi.resetModules()
  vi.useFakeTimers({ now: new Date('2026-05-05') })
  vi.stubGlobal('fetch', fetch.mockClear())
  vi.spyOn(console, 'warn').mockReturnValue()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** What the service was told. */
const told = () =>
  fetch.mock.calls.map((call: unknown[]) => {
    // The body is JSON whose logs are themselves JSON texts, hence parsed twice.
    const { logs } = JSON.parse((call[1] as { body: string }).body)
    return JSON.parse(logs[0]).label
  })

async function watch(id: MapThemeId, events: string[]) {
  // Imported here and not at the top, to get the instance made after the reset. Within one test,
  // repeated calls share it.
  const { showStreetsWhenTilesFail } = await import('./tileHealth')
  const layer = tileLayer('')
  const showStreets = vi.fn()
  const end = showStreetsWhenTilesFail(layer, MAP_THEMES[id], document.createElement('div'), showStreets)
  for (const event of events) layer.fire(event, { coords: { z: 1, x: 0, y: 0 } })
  return { showStreets, end }
}

// A single picture that comes is enough to stay, even after an error. Slowness alone changes
// nothing, nor does a missing network. The dark theme uses the streets' own address, so there is
// nothing to change to; its second error isn't told again so soon.
it.each([
  ['pictures that come', 'satellite', ['tileerror', 'tileload'], true, 0, ['tile-error']],
  [
    'pictures that fail',
    'satellite',
    ['tileerror'],
    true,
    1,
    ['tile-error', 'tile-timeout', 'tile-fallback'],
  ],
  ['pictures that are only slow', 'satellite', [], true, 0, ['tile-timeout']],
  ['a device without a network', 'satellite', ['tileerror'], false, 0, ['tile-error', 'tile-timeout']],
  ['streets that fail', 'dark', ['tileerror', 'tileerror'], true, 0, ['tile-error', 'tile-timeout']],
] as const)('answers to %s', async (_, id, events, isOnline, changes, reports) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  const { showStreets } = await watch(id, [...events])
  // The asynchronous form also lets the awaited network status arrive before the expectations.
  await vi.advanceTimersByTimeAsync(5000)
  expect(showStreets).toHaveBeenCalledTimes(changes)
  expect(told()).toEqual(reports)
})

it('changes to the streets once, and not for a map that has been left', async () => {
  const left = await watch('satellite', ['tileerror'])
  // Ending the watch before the five seconds are over clears its timer, so the failure leaves no
  // mark on the tests that follow in this case.
  left.end()
  await vi.advanceTimersByTimeAsync(5000)
  expect(left.showStreets).not.toHaveBeenCalled()

  // This watch does change to the streets and marks the satellite's address as missing, so the
  // next one may not change again.
  await watch('satellite', ['tileerror'])
  await vi.advanceTimersByTimeAsync(5000)
  const again = await watch('satellite', ['tileerror'])
  await vi.advanceTimersByTimeAsync(5000)
  expect(again.showStreets).not.toHaveBeenCalled()
  const { isThemeUnavailable } = await import('./tileHealth')
  // Themes are compared by address, so the objects imported at the top serve although the module
  // was loaded anew.
  expect(Object.values(MAP_THEMES).filter(isThemeUnavailable)).toEqual([MAP_THEMES.satellite])
})

it('tells of the same fault again after five minutes', async () => {
  const { logMapDiagnostic } = await import('./mapDiagnostics')
  // Calls come at minutes 0 to 5. The first is told, those at 1 to 4 are held back, and the one at
  // 5 is told again.
  for (let minute = 0; minute < 6; minute++) {
    void logMapDiagnostic('tile-error')
    await vi.advanceTimersByTimeAsync(60_000)
  }
  expect(told()).toEqual(['tile-error', 'tile-error'])
})

it('tells what covers the map, and not what holds it', async () => {
  const { reportFullscreenOverlays } = await import('./mapDiagnostics')
  // One element for each reason: main holds the map, pale is almost transparent, clear has no
  // background, and cover hides the map at half opacity.
  document.body.innerHTML = `
    <main style="position: fixed; background-color: white"><div id="map"></div></main>
    <div id="pale" style="position: fixed; background-color: rgba(0, 0, 0, 0.05)"></div>
    <div id="clear" style="position: fixed"></div>
    <div id="cover" style="position: fixed; background-color: black; opacity: 0.5"></div>`
  // Every element is said to fill the window, so size can't be what separates them.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(
    new DOMRect(0, 0, innerWidth, innerHeight),
  )
  reportFullscreenOverlays('test', document.querySelector<HTMLElement>('#map')!)
  const body = (fetch.mock.calls as unknown as [string, { body: string }][])[0]![1].body
  // Matching an array also compares its length, so the other three must be absent.
  expect(JSON.parse(JSON.parse(body).logs[0]).data.candidates).toMatchObject([{ tag: 'div', id: 'cover' }])
})

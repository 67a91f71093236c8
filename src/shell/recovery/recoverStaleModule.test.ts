import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { RouteLocationNormalized } from 'vue-router'

const NOW = 1_000_000_000
const MINUTE = 60_000
const replace = vi.fn<(address: URL) => void>()
/** What the server answers; 0 for a line that is dead. */
let status: number
let stored: string[]

const dialog = () => document.querySelector('[role="alertdialog"]')
const settled = () => vi.advanceTimersByTimeAsync(0)
async function pressRetry() {
  dialog()!.querySelector('button')!.click()
  await settled()
}

/** A page that has just been loaded; in this tab others may have been there before. */
async function load(query = '') {
  vi.resetModules()
  document.body.innerHTML = '<div id="app"><main>A screen</main></div>'
  vi.stubGlobal('location', { href: `https://kivrel.example/map${query}#here`, search: query, replace })
  return import('./recoverStaleModule')
}

beforeEach(() => {
  vi.useFakeTimers({ now: NOW })
  replace.mockReset()
  sessionStorage.clear()
  status = 200
  vi.stubGlobal('fetch', async () => (status ? { status } : Promise.reject(new TypeError('Failed to fetch'))))
  stored = ['kivrel-v1.3.366', 'kivrel-map-tiles-v3']
  vi.stubGlobal('caches', {
    keys: async () => stored,
    delete: async (name: string) => (stored = stored.filter(other => other !== name)),
  })
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList)
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('reloads once for all failures of a step, without what the old release has stored', async () => {
  const { recoverStaleModule } = await load('?chat=7')
  recoverStaleModule('router')
  recoverStaleModule('promise rejection')
  await settled()
  expect(replace.mock.calls.map(String)).toEqual([
    `https://kivrel.example/map?chat=7&__kv_module_recovery=1.3.367%3A${NOW}#here`,
  ])
  expect(stored).toEqual(['kivrel-map-tiles-v3'])
  expect(dialog()).toBeNull()
})

it('leads on to the screen that somebody was going to', async () => {
  const { recoverStaleModule } = await load()
  const { setPendingScreen } = await import('./pendingScreen')
  setPendingScreen({ fullPath: '/leaderboard?city=7' } as RouteLocationNormalized)
  await recoverStaleModule('router')
  expect(String(replace.mock.lastCall)).toMatch(/^https:\/\/kivrel\.example\/leaderboard\?city=7&__kv/)
})

it('does not wait long for a worker that is silent', async () => {
  vi.stubGlobal('navigator', { onLine: true, serviceWorker: { controller: { postMessage() {} } } })
  const { recoverStaleModule } = await load()
  recoverStaleModule('router')
  await vi.advanceTimersByTimeAsync(1199)
  expect(replace).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(replace).toHaveBeenCalledOnce()
})

it.each([
  ['asks', 'the tab remembers a reload a moment ago', MINUTE - 1, ''],
  ['reloads', 'the tab remembers a reload a minute ago', MINUTE, ''],
  ['asks', 'the address tells of a reload a moment ago', 0, `?__kv_module_recovery=1.3.367:${NOW - 1}`],
  ['reloads', 'the address tells of another release', 0, `?__kv_module_recovery=1.3.366:${NOW - 1}`],
  ['reloads', 'the address tells nonsense', 0, '?__kv_module_recovery=1.3.367:soon'],
])('%s when %s', async (answer, _, age, query) => {
  if (age) sessionStorage.setItem('kivrel:stale-module-reload-at:1.3.367', String(NOW - age))
  const { recoverStaleModule } = await load(query)
  recoverStaleModule('error')
  recoverStaleModule('error')
  await settled()
  expect(document.querySelectorAll('[role="alertdialog"]')).toHaveLength(answer === 'asks' ? 1 : 0)
  expect(replace).toHaveBeenCalledTimes(answer === 'asks' ? 0 : 1)
})

it('reloads at once when somebody asks for it', async () => {
  const { recoverStaleModule } = await load(`?__kv_module_recovery=1.3.367:${NOW - 1}`)
  recoverStaleModule('error')
  await settled()
  await pressRetry()
  expect(dialog()).toBeNull()
  expect(replace).toHaveBeenCalledOnce()
})

describe('while somebody types', () => {
  async function type() {
    const recovery = await load()
    document.querySelector('main')!.innerHTML = '<input />'
    const field = document.querySelector('input')!
    field.value = 'Анна'
    field.dispatchEvent(new Event('input'))
    field.focus()
    return { ...recovery, field }
  }

  it('waits until that is sent', async () => {
    const { recoverStaleModule, field } = await type()
    await recoverStaleModule('promise rejection')
    await vi.advanceTimersByTimeAsync(MINUTE)
    expect([dialog(), replace.mock.calls]).toEqual([null, []])
    field.remove()
    await vi.advanceTimersByTimeAsync(2000)
    expect(replace).toHaveBeenCalledOnce()
  })

  it('waits for a form whose fields are out of sight, too', async () => {
    const { recoverStaleModule } = await load()
    const { protectDraft } = await import('./typing')
    let text = 'Анна'
    protectDraft(() => Boolean(text))
    await recoverStaleModule('promise rejection')
    await vi.advanceTimersByTimeAsync(MINUTE)
    expect(replace).not.toHaveBeenCalled()
    text = ''
    await vi.advanceTimersByTimeAsync(2000)
    expect(replace).toHaveBeenCalledOnce()
  })

  it('waits no longer once somebody has agreed', async () => {
    const { recoverStaleModule } = await load()
    const { protectDraft } = await import('./typing')
    // Begun while the old release is being cleared away.
    protectDraft(() => stored.length === 1)
    recoverStaleModule('router')
    await vi.advanceTimersByTimeAsync(MINUTE)
    expect([dialog(), replace.mock.calls]).toEqual([null, []])
    recoverStaleModule('router', { agreed: true })
    await vi.advanceTimersByTimeAsync(2000)
    expect(replace).toHaveBeenCalledOnce()
  })

  it('asks whoever wants to go to a screen', async () => {
    const { recoverStaleModule, field } = await type()
    await recoverStaleModule('router')
    expect(dialog()!.textContent).toContain('пропадёт')
    dialog()!.querySelectorAll('button')[1]!.click()
    expect([dialog(), document.activeElement]).toEqual([null, field])
    expect(replace).not.toHaveBeenCalled()
    await recoverStaleModule('router')
    await pressRetry()
    expect(replace).toHaveBeenCalledOnce()
  })
})

it.each([
  ['there is no network', false, 200],
  ['the line is dead', true, 0],
  ['the server changes its release', true, 502],
])('keeps the screen while %s', async (_, isOnline, answer) => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get')
  const interrupt = () => {
    onLine.mockReturnValue(isOnline)
    status = answer
  }
  interrupt()
  const { recoverStaleModule } = await load()
  await recoverStaleModule('router')
  expect(dialog()).toBeNull()

  onLine.mockReturnValue(true)
  status = 200
  sessionStorage.setItem('kivrel:stale-module-reload-at:1.3.367', String(NOW))
  await recoverStaleModule('router')
  interrupt()
  await pressRetry()
  expect(dialog()).not.toBeNull()
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(replace).not.toHaveBeenCalled()

  // Of a page that has never come beyond its start there is nothing to keep.
  document.querySelector('#app')!.innerHTML = '<div class="app-shell-loader"></div>'
  await pressRetry()
  expect(replace).toHaveBeenCalledOnce()
})

it.each([
  ['en', 'The update did not load'],
  ['ru', 'Обновление не загрузилось'],
] as const)('speaks the language of the page: %s', async (locale, title) => {
  await load()
  const { interfaceLocale } = await import('@/lib/texts')
  interfaceLocale.value = locale
  const { showStaleModuleFallback } = await import('./staleModuleFallback')
  showStaleModuleFallback(() => {})
  expect(dialog()!.querySelector('h2')!.textContent).toBe(title)
  expect(document.activeElement).toBe(dialog()!.querySelector('button'))
})

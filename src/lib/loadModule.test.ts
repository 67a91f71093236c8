import { afterEach, beforeEach, expect, it, vi } from 'vitest'

const script = () => new Response('export {}', { headers: { 'Content-Type': 'text/javascript' } })
const page = () =>
  new Response('<!doctype html>', { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
const refusal = (status: number) => () => new Response(null, { status })
const silence = (signal: AbortSignal) =>
  new Promise<Response>((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it.each([
  ['there', [script], ['here']],
  ['lost once', [refusal(503), script], ['here']],
  ['swallowed by a silent line once', [silence, script], ['here']],
  ['lost twice', [refusal(503), refusal(503), script], ['lost', 'here']],
  ['kept by the browser as another page', [page, script], ['here']],
  ['gone', [refusal(404), refusal(404), script], ['lost', 'here']],
  ['hidden behind the page of a network', [page, page, script], ['lost', 'here']],
])('a script that is %s', async (_, answers, ends) => {
  vi.resetModules()
  const { loadModule } = await import('./loadModule')
  const fetch = vi.fn(async (_address: string, { signal }: { signal: AbortSignal }) =>
    answers.shift()!(signal),
  )
  vi.stubGlobal('fetch', fetch)
  const load = () => loadModule(async () => 'here', ['assets/screen.js']).catch(() => 'lost')
  for (const end of ends) {
    const loading = load()
    await vi.advanceTimersByTimeAsync(12_000)
    expect(await loading).toBe(end)
  }
  expect(answers).toEqual([])
  expect(await load(), 'it is asked for no more').toBe('here')
})

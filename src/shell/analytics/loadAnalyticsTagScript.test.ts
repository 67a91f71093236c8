import { afterEach, beforeEach, expect, it, vi } from 'vitest'

const page = window as { ym?: unknown }
const script = () => document.head.querySelector('script')

let load: () => Promise<unknown>
beforeEach(async () => {
  vi.useFakeTimers()
  vi.resetModules()
  load = (await import('./loadAnalyticsTagScript')).loadAnalyticsTagScript
})
afterEach(() => {
  vi.useRealTimers()
  delete page.ym
  script()?.remove()
})

it('hands out what the script leaves, and loads it once', async () => {
  const loading = load()
  expect(script()).toMatchObject({ async: true, referrerPolicy: 'no-referrer' })
  const ym = (page.ym = () => {})
  script()!.dispatchEvent(new Event('load'))
  expect(await loading).toBe(ym)
  expect(await load()).toBe(ym)
  expect(document.scripts).toHaveLength(1)
})

it.each([
  ['fails', () => script()!.dispatchEvent(new Event('error'))],
  ['takes more than 5 seconds', () => vi.advanceTimersByTime(5000)],
])('leaves nothing behind when the script %s, and does not try again', async (_, fail) => {
  const loading = load()
  fail()
  await expect(loading).rejects.toThrow('Optional analytics SDK unavailable')
  await expect(load()).rejects.toThrow()
  expect([page.ym, script()]).toEqual([undefined, null])
})

it('leaves a counter alone that is already there', async () => {
  page.ym = 'theirs'
  await expect(load()).rejects.toThrow()
  expect([page.ym, script()]).toEqual(['theirs', null])
})

import { flushPromises, mount } from '@vue/test-utils'
import { h } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { onDemand } from './onDemand'

let isServerThere: boolean

beforeEach(() => {
  vi.useFakeTimers()
  isServerThere = true
  vi.stubGlobal('fetch', async () => ({ status: isServerThere ? 200 : 502 }))
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const load = vi.fn<() => Promise<{ render: () => string }>>()
const lost = new TypeError('Failed to fetch dynamically imported module')
const errorHandler = vi.fn()

async function show(failures: number) {
  load.mockReset().mockResolvedValue({ render: () => 'here' })
  for (let failure = 0; failure < failures; failure++) load.mockRejectedValueOnce(lost)
  errorHandler.mockReset()
  const part = onDemand(load)
  const page = mount({ render: () => h('main', h(part)) }, { global: { config: { errorHandler } } })
  await flushPromises()
  return page
}

it('asks again for what a bad line has lost, and then says so', async () => {
  const page = await show(2)
  await vi.advanceTimersByTimeAsync(4000)
  expect(page.text()).toBe('here')
  expect(errorHandler).not.toHaveBeenCalled()

  await show(3)
  await vi.advanceTimersByTimeAsync(4000)
  expect(errorHandler.mock.lastCall?.[0]).toBe(lost)
})

it('waits for the server', async () => {
  isServerThere = false
  const page = await show(10)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(page.text()).toBe('here')
  expect(errorHandler).not.toHaveBeenCalled()
})

it('waits for the network', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const page = await show(1)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(load).toHaveBeenCalledOnce()
  onLine.mockReturnValue(true)
  window.dispatchEvent(new Event('online'))
  await flushPromises()
  expect(page.text()).toBe('here')
})

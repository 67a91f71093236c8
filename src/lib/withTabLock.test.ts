import { afterEach, expect, it, vi } from 'vitest'
import { withTabLock } from './withTabLock'

afterEach(() => vi.unstubAllGlobals())

it('runs the task under the lock, else what is said for browsers without locks', async () => {
  const task = async () => 1
  await expect(withTabLock('outbox', task)).rejects.toThrow('TAB_LOCK_UNAVAILABLE')
  expect(await withTabLock('outbox', task, () => 2)).toBe(2)

  const request = vi.fn((_name: string, _options: object, task: () => unknown) => task())
  vi.stubGlobal('navigator', { locks: { request } })
  expect(await withTabLock('outbox', task)).toBe(1)
})

it('does not wait for ever for a tab that has fallen asleep', async () => {
  const request = (_name: string, { signal }: { signal: AbortSignal }) =>
    new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))
  vi.stubGlobal('navigator', { locks: { request } })
  expect(
    await withTabLock(
      'outbox',
      async () => 1,
      () => 2,
      10,
    ),
  ).toBe(2)
})

it('goes on with the task when another tab takes the lock', async () => {
  async function request(_name: string, _options: object, task: () => Promise<unknown>) {
    void task()
    throw new DOMException('The lock was stolen', 'AbortError')
  }
  vi.stubGlobal('navigator', { locks: { request } })
  expect(await withTabLock('outbox', async () => 1)).toBe(1)
})

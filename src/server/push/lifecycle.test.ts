/*
 * Checks which registration tickets survive a change of token, and how a task gets the lock or is
 * turned away. The lifecycle is one object for the whole module, so each step of the first test
 * builds on the token state that the step before it left. The lock tests replace `navigator` as a
 * whole, and `afterEach` puts the real one back so that the next test doesn't inherit its locks.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { pushRegistrationLifecycle as lifecycle, withWebPushLifecycleLock } from './lifecycle'

afterEach(() => vi.unstubAllGlobals())

it('ends what was begun under a token when its sign-in ends or goes on with another', () => {
  const first = lifecycle.begin('old')!
  expect([lifecycle.isCurrent(first, 'old'), lifecycle.isCurrent(first, 'new')]).toEqual([true, false])

  // Resuming raises the epoch, so the first ticket is stale even when asked about with its own
  // token.
  lifecycle.resume('new')
  expect([first.controller.signal.aborted, lifecycle.isCurrent(first, 'old')]).toEqual([true, false])

  const second = lifecycle.begin('new')!
  lifecycle.suspend('new')
  expect([second.controller.signal.aborted, lifecycle.begin('new')]).toEqual([true, null])

  // Without a token `resume` changes nothing: 'new' stays suspended until it is resumed by name.
  lifecycle.resume(null)
  expect(lifecycle.begin('new')).toBeNull()
  lifecycle.resume('new')
  expect(lifecycle.isCurrent(lifecycle.begin('new'), 'new')).toBe(true)
})

it('runs a task without the lock only where that is allowed', async () => {
  const task = vi.fn(async () => 'done')
  await expect(withWebPushLifecycleLock(task, { requireLock: true })).rejects.toMatchObject({
    code: 'WEB_PUSH_LOCK_UNAVAILABLE',
    message: 'Cross-tab web push lifecycle lock is unavailable',
  })
  expect(task).not.toHaveBeenCalled()
  expect(await withWebPushLifecycleLock(task)).toBe('done')
})

it('runs a task under the lock that all tabs share', async () => {
  const request = vi.fn((_name: string, _options: object, task: () => Promise<unknown>) => task())
  vi.stubGlobal('navigator', { locks: { request } })
  expect(await withWebPushLifecycleLock(async () => 'done', { requireLock: true })).toBe('done')
  expect(request.mock.calls[0]?.[0]).toBe('kivrel-web-push-lifecycle-v1')
})

it('takes the lock from a tab that its device has put to sleep', async () => {
  vi.useFakeTimers()
  // Stands for a lock held by a tab that never lets go: a plain request ends only by its abort
  // signal, and only a steal runs the task.
  const request = (_name: string, { signal, steal }: LockOptions, task: () => Promise<string>) =>
    steal
      ? task()
      : new Promise((_, reject) => signal!.addEventListener('abort', () => reject(signal!.reason)))
  vi.stubGlobal('navigator', { locks: { request } })
  const signIn = withWebPushLifecycleLock(async () => 'done', { requireLock: true })
  await vi.advanceTimersByTimeAsync(30_000)
  expect(await signIn).toBe('done')
  vi.useRealTimers()
})

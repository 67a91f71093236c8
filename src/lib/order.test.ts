import { expect, it, vi } from 'vitest'
import { hasCode } from './codedError'
import { createSerialQueue } from './createSerialQueue'
import { singleFlight } from './singleFlight'
import { withDeadline } from './withDeadline'

it('runs queued tasks in order and goes on after a failure', async () => {
  const run = createSerialQueue()
  const done: string[] = []
  const slow = run(async () => {
    await new Promise(resolve => setTimeout(resolve, 5))
    done.push('slow')
  })
  const broken = run(() => {
    done.push('broken')
    throw new Error('broken')
  })
  const last = run(() => done.push('last'))
  await expect(broken).rejects.toThrow('broken')
  await Promise.all([slow, last])
  expect(done).toEqual(['slow', 'broken', 'last'])
})

it('shares a running call and starts anew after it', async () => {
  const work = vi.fn(async (name: string) => name)
  const shared = singleFlight(work)
  expect(await Promise.all([shared('first'), shared('second')])).toEqual(['first', 'first'])
  expect(await shared('third')).toBe('third')
  expect(work).toHaveBeenCalledTimes(2)
})

it('rejects when the work throws at once, and starts anew after that', async () => {
  const work = vi.fn((): Promise<string> => {
    throw new Error('broken')
  })
  const shared = singleFlight(work)
  await expect(shared()).rejects.toThrow('broken')
  await expect(shared()).rejects.toThrow('broken')
  expect(work).toHaveBeenCalledTimes(2)
})

it('starts anew at once when the running call is forgotten, and shares only the new one', async () => {
  const ends: ((name: string) => void)[] = []
  const shared = singleFlight(() => new Promise<string>(resolve => ends.push(resolve)))
  const old = shared()
  shared.forget()
  const fresh = shared()
  ends[0]!('old')
  expect(await old).toBe('old')
  expect(shared()).toBe(fresh)
  ends[1]!('fresh')
  expect(await fresh).toBe('fresh')
})

it('ends work that takes too long and tells it so', async () => {
  let told = false
  const endless = withDeadline(5, signal => {
    signal.onabort = () => (told = true)
    return new Promise(() => {})
  })
  await expect(endless).rejects.toSatisfy(error => hasCode(error, 'DEADLINE_EXCEEDED'))
  expect(told).toBe(true)
  expect(await withDeadline(1000, async () => 'in time')).toBe('in time')
})

it('ends work that its caller has lost interest in', async () => {
  const caller = new AbortController()
  const work = vi.fn(
    (signal: AbortSignal) => new Promise((_, reject) => (signal.onabort = () => reject(signal.reason))),
  )
  const ended = () => expect(withDeadline(1000, work, undefined, caller.signal)).rejects.toBe('gone')
  const first = ended()
  caller.abort('gone')
  await first
  await ended()
  expect(work).toHaveBeenCalledTimes(1)
})

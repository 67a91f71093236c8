import { vi } from 'vitest'
import { createSerialQueue } from './createSerialQueue'

/** The locks that tabs share, which the test environment lacks. */
export function stubTabLocks() {
  const queues = new Map<string, ReturnType<typeof createSerialQueue>>()
  const request = (name: string, _options: object, task: () => Promise<unknown>) => {
    const inTurn = queues.get(name) ?? createSerialQueue()
    queues.set(name, inTurn)
    return inTurn(task)
  }
  vi.stubGlobal('navigator', { onLine: true, locks: { request } })
}

import { isUnclear } from './adminFailures'

/**
 * Saves what the service changes only for whoever knows its newest revision. When a reply was lost, what holds now tells
 * whether the change was made: otherwise the next press would meet itself, and take that for somebody else's change.
 */
export function createSave() {
  let isUnanswered = false

  return async function save<Value>(
    put: () => Promise<Value>,
    read: () => Promise<Value>,
    isMade: (now: Value) => boolean,
  ): Promise<Value> {
    const now = await put().catch(async (failure: unknown) => {
      isUnanswered ||= isUnclear(failure)
      if (!isUnanswered) throw failure
      const now = await read()
      if (!isMade(now)) throw failure
      return now
    })
    isUnanswered = false
    return now
  }
}

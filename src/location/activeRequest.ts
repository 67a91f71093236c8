import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'

/** The wish to drive to a request. Only the newest counts: whatever an earlier one began is given up. */
export interface ActiveRequestIntent {
  readonly requestId: string
  readonly generation: number
}

interface PreferencesPlugin {
  set(entry: { key: string; value: string }): Promise<unknown>
  remove(entry: { key: string }): Promise<unknown>
}
const preferences = nativePlugin<PreferencesPlugin>('Preferences')
const KEY = 'active_request_id'

export const isRequestId = (requestId: unknown): requestId is string =>
  typeof requestId === 'string' && requestId.length > 0 && requestId.length <= 128

/** The phone's tracking reads there for whom it runs. Nobody ever reads it back: a new start binds the route anew. */
export async function storeActiveRequestId(requestId: string | null): Promise<boolean> {
  if (!isNativeShell()) return true
  const change = () =>
    requestId ? preferences.set({ key: KEY, value: requestId }) : preferences.remove({ key: KEY })
  return phoneAnswer(change).then(
    () => true,
    () => false,
  )
}

export function createIntents() {
  let current: ActiveRequestIntent | null = null
  let generation = 0

  function reserve(requestId: string): ActiveRequestIntent {
    if (!isRequestId(requestId)) throw new TypeError('requestId is required')
    return (current = Object.freeze({ requestId, generation: ++generation }))
  }
  function cancel(intent: ActiveRequestIntent | null): boolean {
    const isCurrent = intent !== null && intent === current
    if (isCurrent) current = null
    return isCurrent
  }

  return {
    reserve,
    /** For a route that was running before: it takes nothing away from a newer wish. */
    reserveRestored: (requestId: string) =>
      current ? (current.requestId === requestId ? current : null) : reserve(requestId),
    isCurrent: (intent: ActiveRequestIntent | null | undefined) => Boolean(intent) && intent === current,
    cancel,
    cancelForRequest: (requestId: string) => current?.requestId === requestId && cancel(current),
    cancelAny: () => cancel(current),
  }
}

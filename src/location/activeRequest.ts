import { hasNativePlugin, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'

/** The wish to drive to a request. Only the newest counts: whatever an earlier one began is given up. */
export interface ActiveRequestIntent {
  readonly requestId: string
  readonly generation: number
}

export const isRequestId = (requestId: unknown): requestId is string =>
  typeof requestId === 'string' && requestId.length > 0 && requestId.length <= 128

let wish: ActiveRequestIntent | null = null
let generation = 0

export const activeRequestIntents = {
  reserve(requestId: string): ActiveRequestIntent {
    if (!isRequestId(requestId)) throw new TypeError('requestId is required')
    return (wish = Object.freeze({ requestId, generation: ++generation }))
  },
  /** For a drive that was under way before: it takes nothing away from a newer wish. */
  reserveRestored(requestId: string): ActiveRequestIntent | null {
    if (!wish) return activeRequestIntents.reserve(requestId)
    return wish.requestId === requestId ? wish : null
  },
  isHeld: () => wish !== null,
  isCurrent: (intent: ActiveRequestIntent | null | undefined) => wish !== null && intent === wish,
  cancel(intent: ActiveRequestIntent | null = wish): boolean {
    const isCurrent = activeRequestIntents.isCurrent(intent)
    if (isCurrent) wish = null
    return isCurrent
  },
  cancelForRequest: (requestId: string): boolean =>
    wish?.requestId === requestId && activeRequestIntents.cancel(),
}

const PREFERENCES = 'Preferences'
const preferences = nativePlugin<{
  get(entry: { key: string }): Promise<{ value: string | null }>
  set(entry: { key: string; value: string }): Promise<unknown>
  remove(entry: { key: string }): Promise<unknown>
}>(PREFERENCES)
const key = 'active_request_id'

/** Resolves to whether the phone has done it. Without its preferences nothing is ever kept there. */
async function keepOnPhone(change: () => Promise<unknown>): Promise<boolean> {
  if (!hasNativePlugin(PREFERENCES)) return true
  return phoneAnswer(change).then(
    () => true,
    () => false,
  )
}

let binding: ActiveRequestIntent | null = null

/** The request that the person is driving to. The phone keeps it, in case it ends the application during the drive. */
export const activeRequest = {
  id: () => binding?.requestId ?? null,
  isBoundBy: (intent: ActiveRequestIntent) => intent === binding,

  /** What the person was driving to when the phone ended the application, unless a drive has begun since. */
  async findInterrupted(): Promise<string | null> {
    if (wish || !hasNativePlugin(PREFERENCES)) return null
    const { value } = await phoneAnswer(() => preferences.get({ key }))
    return isRequestId(value) ? value : null
  },

  bind(intent: ActiveRequestIntent): Promise<boolean> {
    binding = intent
    return keepOnPhone(() => preferences.set({ key, value: intent.requestId }))
  },
  unbind(): Promise<boolean> {
    binding = null
    return keepOnPhone(() => preferences.remove({ key }))
  },
}

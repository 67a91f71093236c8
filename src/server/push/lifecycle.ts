import { codedError } from '@/lib/codedError'
import { withStolenTabLock, withTabLock } from '@/lib/withTabLock'

const LOCK = 'kivrel-web-push-lifecycle-v1'
/** Tabs are done sooner, also on a dead line, unless their device has put them to sleep. */
const PATIENCE_MS = 30_000

/**
 * One tab at a time changes who is signed in and whose push messages this browser receives. Inside the task wait
 * neither for this lock again nor for a token renewal, which needs it.
 */
export function withWebPushLifecycleLock<T>(
  task: () => Promise<T>,
  { requireLock = false } = {},
): Promise<T> {
  function withoutLock() {
    if (navigator.locks) return withStolenTabLock(LOCK, task)
    if (!requireLock) return task()
    throw codedError('WEB_PUSH_LOCK_UNAVAILABLE', 'Cross-tab web push lifecycle lock is unavailable')
  }
  return withTabLock(LOCK, task, withoutLock, PATIENCE_MS)
}

interface RegistrationTicket {
  readonly authToken: string
  readonly epoch: number
  /** Aborted when the sign-in changes before the registration has ended. */
  readonly controller: AbortController
}

/** A registration for push messages is worth something only while the token that it began with is in use. */
function createRegistrationLifecycle() {
  let epoch = 0
  let suspended: string | null = null
  const open = new Set<RegistrationTicket>()

  function change(newSuspended: string | null) {
    suspended = newSuspended
    epoch++
    for (const { controller } of open) controller.abort()
    open.clear()
  }

  return {
    begin(authToken: string | null): RegistrationTicket | null {
      if (!authToken || authToken === suspended) return null
      const ticket = { authToken, epoch, controller: new AbortController() }
      open.add(ticket)
      return ticket
    },
    isCurrent: (ticket: RegistrationTicket | null, authToken: string | null): boolean =>
      ticket !== null && ticket.epoch === epoch && ticket.authToken === authToken,
    finish: (ticket: RegistrationTicket) => void open.delete(ticket),
    /** The token's sign-in is over. */
    suspend: (authToken: string | null) => change(authToken),
    /** A new token is in use, of the same sign-in or of the next. */
    resume(authToken: string | null) {
      if (authToken) change(null)
    },
  }
}

export const pushRegistrationLifecycle = createRegistrationLifecycle()
export { pushRegistrationLifecycle as locationAuthLifecycle }

/** From now on this device may be registered for the sign-in of the token. */
export const resumePushRegistrationSession = pushRegistrationLifecycle.resume

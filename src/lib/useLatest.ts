import { getCurrentScope, hasInjectionContext, inject, onScopeDispose, type InjectionKey } from 'vue'

export interface Run {
  /** Hand it to the requests of this run, so that they end with it. */
  readonly signal: AbortSignal
  /** Ask after every wait: false means that nobody needs the result any more. */
  readonly current: boolean
}

const newest = new Set<AbortController>()

/** Why a run was aborted. One error for all: a new one would keep in memory the screen that somebody has left. */
const ended = new DOMException('Nobody needs the result any more', 'AbortError')

/** Provided by whatever has a sign-in of its own: a driver's ends nothing in there. */
export const ownSignInInjectionKey: InjectionKey<boolean> = Symbol('ownSignIn')

/**
 * Of an operation that may be started again while it runs, only the newest run counts.
 * Starting one ends the run before it, and leaving the screen ends the last one. So does a changed sign-in,
 * except where the operation itself changes it.
 */
export function useLatest({
  changesSignIn = hasInjectionContext() && inject(ownSignInInjectionKey, false),
} = {}) {
  let controller = new AbortController()
  let closed = false

  function end() {
    controller.abort(ended)
    newest.delete(controller)
  }

  function start(): Run {
    end()
    const { signal } = (controller = new AbortController())
    if (closed) controller.abort(ended)
    else if (!changesSignIn) newest.add(controller)
    return {
      signal,
      get current() {
        return !signal.aborted
      },
    }
  }

  if (getCurrentScope()) {
    onScopeDispose(() => {
      closed = true
      end()
    })
  }
  return { start, end }
}

/** Ends whatever is running anywhere: the results belong to a sign-in that is over. */
export function endEveryRun() {
  const over = [...newest]
  newest.clear()
  for (const controller of over) controller.abort(ended)
}

import { ref, shallowRef } from 'vue'
import { codedError } from '@/lib/codedError'
import { statusOf } from '@/server/api/requestErrors'

/**
 * A change whose answer may be lost on its way. Until it is certain what has become of it, it is held, and only the very
 * same can be sent again: with the same key, or against the same version, so the service carries it out once.
 */
export function createRetryableChange<Change extends object>() {
  const held = shallowRef<Readonly<Change> | null>(null)
  const uncertain = ref(false)
  /** The service holds a newer version than the one that was to be changed. */
  const conflict = ref(false)

  /** An earlier page has sent it, and was closed before it heard what came of it. */
  function restore(change: Readonly<Change>) {
    held.value = change
    uncertain.value = true
  }
  function forget() {
    held.value = null
    uncertain.value = false
    conflict.value = false
  }

  /** Sends the held change once more, or else a fresh one. A failure is thrown on after it has been judged. */
  async function carryOut<Outcome>(
    prepare: () => Change | Promise<Change>,
    send: (change: Readonly<Change>, isRepeated: boolean) => Promise<Outcome>,
  ): Promise<Outcome> {
    const isRepeated = uncertain.value
    conflict.value = false
    if (!isRepeated && !navigator.onLine) throw codedError('ERR_NETWORK') // nothing has been sent
    const change = (held.value = isRepeated ? held.value! : Object.freeze(await prepare()))
    try {
      const outcome = await send(change, isRepeated)
      if (held.value === change) forget()
      return outcome
    } catch (failure) {
      if (held.value === change) judge(statusOf(failure), isRepeated)
      throw failure
    }
  }

  function judge(status: number, wasUncertain: boolean) {
    conflict.value = status === 409
    uncertain.value = status !== 409 && (wasUncertain || !status || status >= 500)
    if (!uncertain.value) held.value = null
  }

  return { held, uncertain, conflict, carryOut, restore, forget }
}

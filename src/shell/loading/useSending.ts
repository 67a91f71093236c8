import { computed, ref, shallowRef } from 'vue'
import { useLatest, type Run } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { lastPendingScreen } from '../recovery/pendingScreen'
import { failureText } from '../errorTexts/failureText'

export interface SendingRun extends Run {
  /** Its result may lead to another screen: nobody has gone or begun to go their own way since, be it on the same screen. */
  readonly mayLead: boolean
}

/**
 * What a dialog or a button sends: once at a time, and a failure is told until the next attempt. A dialog that closes
 * as the last thing in `deliver` goes after a success and stays with the reason after a failure.
 */
export function useSending<Input = void>(
  deliver: (run: SendingRun, input: Input) => Promise<unknown>,
  /** What to say when nobody knows why it has failed. */
  fallback: () => string,
  /** For steps whose failures mean something of their own. Without a text it is told elsewhere. */
  explain: (failure: unknown, fallback: string) => string | void = failureText,
) {
  const attempt = shallowRef<{ input: Input }>()
  const error = ref('')
  const sending = useLatest()

  async function send(input: Input) {
    if (attempt.value) return
    const latest = sending.start()
    const screen = lastPendingScreen
    const run: SendingRun = {
      signal: latest.signal,
      get current() {
        return latest.current
      },
      get mayLead() {
        return latest.current && lastPendingScreen === screen
      },
    }
    const begun = (attempt.value = { input })
    const finish = () => {
      if (attempt.value === begun) attempt.value = undefined
    }
    // A step that nobody waits for any more doesn't hold up the next one.
    run.signal.addEventListener('abort', finish)
    error.value = ''
    try {
      await deliver(run, input)
    } catch (failure) {
      if (run.current && !isCancellationError(failure)) error.value = explain(failure, fallback()) ?? ''
    } finally {
      finish()
    }
  }
  return {
    isSending: computed(() => Boolean(attempt.value)),
    /** What `send` was given, for screens with a button in each row. */
    onItsWay: computed(() => attempt.value?.input ?? null),
    error,
    send,
    /** It is about something else by now: nobody waits for the result any more, or reads why the last one has failed. */
    end() {
      sending.end()
      error.value = ''
    },
  }
}

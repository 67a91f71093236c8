import { ref } from 'vue'
import { useLatest, type Run } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { failureText } from './replies'

/** What a dialog sends: once at a time, and a failure is told in it until the next attempt. */
export function useSending(
  deliver: (run: Run) => Promise<void>,
  /** What to say when nobody knows why it has failed. */
  fallback: () => string,
) {
  const isSending = ref(false)
  const error = ref('')
  const sending = useLatest()

  async function send() {
    if (isSending.value) return
    const run = sending.start()
    isSending.value = true
    error.value = ''
    try {
      await deliver(run)
    } catch (failure) {
      if (run.current && !isCancellationError(failure)) error.value = failureText(failure, fallback())
    } finally {
      isSending.value = false
    }
  }
  return { isSending, error, send }
}

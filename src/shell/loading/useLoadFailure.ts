import { ref } from 'vue'
import { pause } from '@/lib/pause'
import { defineTexts } from '@/lib/texts'
import { useLatest, type Run } from '@/lib/useLatest'
import { isUnanswered } from '@/server/api/requestErrors'
import { connectivityBackoffDelay, onServiceAnswer } from '@/server/connectivity'
import { logger } from '@/server/logger'
import { failureText } from '../errorTexts/failureText'

const t = defineTexts('loading', {
  unanswered: [
    'Нет связи с сервером. Загрузится само, когда она вернётся',
    'The server can’t be reached. This will load automatically once it’s back',
  ],
})

/**
 * Why something could not be loaded. What has failed for want of a connection is loaded again by itself as soon as the
 * service answers anybody; if it fails then, too, ever later.
 */
export function useLoadFailure(
  loadAgain: () => unknown,
  /** What to say when nobody knows why it has failed. */
  fallback: (error: unknown) => string,
  explainIt = reasonOf,
) {
  const text = ref('')
  const waiting = useLatest()
  let wait: Run | undefined
  let attempts = 0

  function explain(error: unknown) {
    logger.warn('Something could not be loaded', error)
    text.value = explainIt(error, fallback(error))
    if (isUnanswered(error)) wait = waiting.start()
  }
  function forget() {
    waiting.end()
    attempts = 0
    text.value = ''
  }

  onServiceAnswer(async () => {
    const mine = wait
    wait = undefined
    if (!mine?.current) return
    await pause(attempts && connectivityBackoffDelay(attempts), mine.signal)
    if (!mine.current) return
    attempts++
    loadAgain()
  })
  return { text, explain, forget }
}

const reasonOf = (error: unknown, fallback: string) =>
  isUnanswered(error) ? t('unanswered') : failureText(error, fallback)

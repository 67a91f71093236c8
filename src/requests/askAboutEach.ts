import { watch, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'

/** Asks what a list itself doesn't tell of its entries, anew with every list. Without an answer it stays open. */
export function askAboutEach<Entry>(
  entries: Readonly<Ref<Entry[]>>,
  ask: (list: Entry[], before: Entry[], options: { signal: AbortSignal }) => Promise<void>[],
) {
  const asking = useLatest()
  watch(
    entries,
    (list, before = []) => {
      for (const answer of ask(list, before, asking.start())) {
        answer.catch(
          error => isCancellationError(error) || logger.warn('More about a request is not known', error),
        )
      }
    },
    { flush: 'sync' },
  )
}

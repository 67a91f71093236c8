import { ref, shallowRef } from 'vue'
import { useLatest, type Run } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { useLoadFailure } from './useLoadFailure'

/** What a screen shows once it is loaded. Only the newest attempt counts, and the content stays until it has come. */
export function useLoad<Content>(
  fetch: (run: Run) => Promise<Content>,
  /** What to say when nobody knows why it has failed; nothing where a title already says what has. */
  fallback: (error: unknown) => string = () => '',
  explain?: (error: unknown, fallback: string) => string,
) {
  const content = shallowRef<Content | null>(null)
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const failure = useLoadFailure(load, fallback, explain)
  const loading = useLatest()

  async function load() {
    const run = loading.start()
    state.value = 'loading'
    try {
      const loaded = await fetch(run)
      if (!run.current) return
      content.value = loaded
      state.value = 'ready'
      failure.forget()
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      failure.explain(error)
      state.value = 'error'
    }
  }
  return { content, state, errorTitle: failure.text, load }
}

/** For parts that fail together for one reason: each says only what it lacks. */
export const fallbackTextOnly = (_error: unknown, fallback: string): string => fallback

import { onScopeDispose, ref, watch } from 'vue'
import { listen } from '@/lib/listen'
import { singleFlight } from '@/lib/singleFlight'
import type { Run } from '@/lib/useLatest'
import { onReturn } from '../root/onReturn'
import { fallbackTextOnly, useLoad } from './useLoad'

/**
 * What goes on around people, as one part of a screen tells it: it comes anew by itself whenever somebody comes back to
 * the page or to the network, and with `everyMs` also in between. A load that takes long is waited for: started again
 * and again, it would never arrive.
 */
export function useRefreshingLoad<Content>(
  fetch: (run: Run) => Promise<Content>,
  /** What is missing after a failure. */
  words: (error: unknown) => string,
  everyMs?: number,
) {
  const { load: start, state: step, ...rest } = useLoad(fetch, words, fallbackTextOnly)
  /** What comes by itself comes in silence. Only what people ask for shows that it is on its way. */
  const state = ref(step.value)
  watch(step, now => now === 'loading' || (state.value = now), { flush: 'sync' })
  const load = singleFlight(start)
  function retry() {
    if (state.value === 'error') state.value = 'loading'
    return load()
  }
  const refresh = () => void (document.hidden || load())

  onReturn(refresh)
  listen(window, 'online', refresh)
  if (everyMs) {
    const timer = setInterval(refresh, everyMs)
    onScopeDispose(() => clearInterval(timer))
  }
  void load()
  return { ...rest, state, load: retry }
}

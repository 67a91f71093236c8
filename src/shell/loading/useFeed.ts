import { onScopeDispose, ref, watch } from 'vue'
import { listen } from '@/lib/listen'
import { singleFlight } from '@/lib/singleFlight'
import type { Run } from '@/lib/useLatest'
import { onReturn } from '../root/onReturn'
import { useLoad } from './useLoad'

/**
 * What goes on around people, as one part of a screen tells it: it comes anew by itself whenever somebody comes back to
 * the page or to the network, and with `everyMs` also in between. A load that takes long is waited for: started again
 * and again, it would never arrive.
 */
export function useFeed<Content>(
  fetch: (run: Run) => Promise<Content>,
  /** What to say when nobody knows why it has failed. */
  fallback: (error: unknown) => string,
  everyMs?: number,
) {
  const { load: start, state: step, ...feed } = useLoad(fetch, fallback)
  /** What has come is renewed in silence, also where it is empty. */
  const state = ref(step.value)
  watch(step, now => (now === 'loading' && state.value === 'ready') || (state.value = now), { flush: 'sync' })
  const load = singleFlight(start)
  const refresh = () => void (document.hidden || load())

  onReturn(refresh)
  listen(window, 'online', refresh)
  if (everyMs) {
    const timer = setInterval(refresh, everyMs)
    onScopeDispose(() => clearInterval(timer))
  }
  void load()
  return { ...feed, state, load }
}

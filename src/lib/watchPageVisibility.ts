import { onScopeDispose } from 'vue'
import { listen } from './listen'

/** Tells whether the page is in sight, now and at every change, and false at the end of the scope. */
export function watchPageVisibility(tell: (inSight: boolean) => void) {
  const look = () => tell(!document.hidden)
  listen(document, 'visibilitychange', look)
  onScopeDispose(() => tell(false))
  look()
}

import { watchEffect } from 'vue'
import { openOverlay } from '@/ui/overlayBack'
import { useMedia } from '@/ui/useMedia'

/**
 * For a panel without an address of its own. On narrow screens it covers its list, and the phone's back action closes
 * it instead of leaving the screen.
 */
export function closeByBack(close: () => unknown) {
  const isWide = useMedia('(min-width: 64rem)')
  watchEffect(onCleanup => {
    if (!isWide.value) onCleanup(openOverlay({ back: close }).close)
  })
}

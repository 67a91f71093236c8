import { watchEffect } from 'vue'
import { openOverlay } from '@/ui/overlayBack'
import { useMedia } from '@/ui/useMedia'

/** On narrow screens it covers its list, and isn't in the address: there the back action of phones would leave both. */
export function closeByBack(close: () => unknown) {
  const isWide = useMedia('(min-width: 64rem)')
  watchEffect(onCleanup => {
    if (!isWide.value) onCleanup(openOverlay({ back: close }).close)
  })
}

import { computed } from 'vue'
import { isNativeShell } from '@/lib/nativeShell'
import { useMedia } from '@/ui/useMedia'

/** Whether screens are laid out for a thumb: in narrow windows, and always in the phone's own application. */
export function usePhoneLayout() {
  const isWide = useMedia('(min-width: 768px)')
  const isNative = isNativeShell()
  return computed(() => isNative || !isWide.value)
}

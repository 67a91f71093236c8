import { computed, nextTick, ref, watch, watchEffect, type Ref } from 'vue'
import { isNavigating } from '@/shell/root/presence'
import { focusElement } from '@/ui/dialogFocus'
import { openOverlay } from '@/ui/overlayBack'

/** Whether the list of requests is open: from the start where there is room beside the map, on phones when asked for. */
export function useListPanel({
  isPhone,
  isNavigatorOpen,
  opener,
}: {
  isPhone: Readonly<Ref<boolean>>
  /** The navigator has taken its place. */
  isNavigatorOpen: Readonly<Ref<boolean>>
  /** Takes the focus back. */
  opener: () => Element | undefined
}) {
  const isWanted = ref(!isPhone.value)
  /** Somebody has pressed for it, and the focus goes along. */
  const isAsked = ref(false)
  const isOpen = computed(
    () => isWanted.value && !isNavigatorOpen.value && (!isNavigating.value || isAsked.value),
  )
  watch(isPhone, isPhone => (isWanted.value = !isPhone))

  const open = () => (isAsked.value = isWanted.value = true)
  const hide = () => (isWanted.value = false)
  async function close() {
    hide()
    await nextTick()
    focusElement(opener())
  }

  watch(isNavigating, isNavigating => {
    isAsked.value = false
    if (isNavigating && isPhone.value) hide()
  })
  watchEffect(onCleanup => {
    if (isPhone.value && isOpen.value) onCleanup(openOverlay({ back: close }).close)
  })
  return { isOpen, isAsked, open, hide, close }
}

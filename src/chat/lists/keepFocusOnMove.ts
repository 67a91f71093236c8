import { nextTick, watch } from 'vue'
import { focusElement } from '@/ui/dialogFocus'

/** An element that moves to another place in a list loses the focus. With this it keeps it. */
export function keepFocusOnMove(order: () => readonly unknown[]) {
  watch(order, async () => {
    const { activeElement } = document
    await nextTick()
    if (document.activeElement === document.body && activeElement?.isConnected) focusElement(activeElement)
  })
}

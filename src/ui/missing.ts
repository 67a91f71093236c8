import { nextTick } from 'vue'
import { focusElement, getFocusableElements, isVisibleFocusable } from './dialogFocus'

/** Fields with a mistake mark themselves. Whatever else a step still waits for is marked `data-missing`. */
const MISSING = '[aria-invalid="true"], [data-missing="true"]'

/**
 * Whoever has pressed something in vain is led to the first thing that is missing or wrong in the same form, dialog
 * or screen: it comes into view and takes the focus.
 */
export async function leadToMissing(pressed: Element | null | undefined) {
  const part = pressed?.closest('form, [role="dialog"], .screen')
  // The refusal itself may have shown it.
  await nextTick()
  const missing = [...(part?.querySelectorAll(MISSING) ?? [])].find(isVisibleFocusable)
  const control = getFocusableElements(missing)[0] ?? missing
  if (focusElement(control)) control!.scrollIntoView({ block: 'center' })
}

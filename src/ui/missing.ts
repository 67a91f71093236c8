import { nextTick } from 'vue'
import { focusElement, getFocusableElements, isVisibleFocusable } from './dialogFocus'

/** Fields with a mistake mark themselves. Whatever else a step still waits for is marked `data-missing`. */
const MISSING = '[aria-invalid="true"], [data-missing="true"]'

/** A refused step leads to the first thing that is missing or wrong in its part of the page: in sight and in focus. */
export async function leadToMissing(part: Element | null | undefined) {
  // The refusal itself may have shown it.
  await nextTick()
  const missing = [...(part?.querySelectorAll(MISSING) ?? [])].find(isVisibleFocusable)
  const control = getFocusableElements(missing)[0] ?? missing
  if (focusElement(control)) control!.scrollIntoView({ block: 'center' })
}

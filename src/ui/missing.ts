import { nextTick } from 'vue'
import { getFocusableElements, isVisibleFocusable } from './dialogFocus'

/** Fields with a mistake mark themselves. Whatever else a step still waits for is marked `data-missing`. */
export const MISSING_FIELD_SELECTOR = '[aria-invalid="true"], [data-missing="true"]'

/**
 * Whoever has pressed something in vain is led to the first thing that is missing or wrong in the same form, dialog
 * or screen: it comes into view and takes the focus.
 */
export async function leadToMissing(pressed: Element | null | undefined) {
  const part = pressed?.closest('form, [role="dialog"], .screen, .panel')
  // The refusal itself may have shown it.
  await nextTick()
  const missing = [...(part?.querySelectorAll<HTMLElement>(MISSING_FIELD_SELECTOR) ?? [])].find(
    isVisibleFocusable,
  )
  const control = getFocusableElements(missing)[0] ?? missing
  // After a touch or a click browsers wouldn't show where the focus has gone.
  control?.focus({ preventScroll: true, focusVisible: true })
  control?.scrollIntoView({ block: 'center' })
}

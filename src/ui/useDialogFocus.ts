import { nextTick, watch, type Ref } from 'vue'
import {
  createDialogFocus,
  focusElement,
  focusHeading,
  getFocusableElements,
  isVisibleFocusable,
  trapTabKey,
} from './dialogFocus'

/** The control that had the focus has been disabled or removed. */
const isFocusLost = () => document.activeElement === document.body

/** Leads the focus into a dialog, keeps it there whatever happens to its controls, and gives it back. */
export function useDialogFocus(
  panel: Readonly<Ref<HTMLElement | undefined>>,
  { isTop, isBusy, goBack }: { isTop: () => boolean; isBusy: () => boolean; goBack: () => void },
) {
  let cameFrom: Element | null = null
  const { opened, closed, keydown } = createDialogFocus({
    getRoot: () => panel.value,
    getDocument: () => document,
    isActive: isTop,
    dismiss: goBack,
    nextTick,
  })
  const isInside = () => Boolean(panel.value?.contains(document.activeElement))

  async function take(opener?: HTMLElement | null) {
    if (opener) focusElement(opener)
    // What has opened it may be disabled by now.
    cameFrom = isFocusLost() ? null : document.activeElement
    if (await opened()) focusElement(chosenFocus())
  }

  /** `autofocus` may stand on a control or on the part around it. */
  function chosenFocus() {
    const marked = panel.value?.querySelector('[autofocus]')
    return getFocusableElements(marked)[0] ?? marked
  }

  /** To whatever had it at the opening, else to the element of this id. */
  async function giveBack(otherwiseId = '') {
    if (isFocusLost()) focusElement(panel.value)
    const hadFocus = isInside()
    closed()
    await nextTick()
    const isFree = () => hadFocus && (isFocusLost() || isInside())
    // The opener may have been disabled until now, or has gone with the very change that closed the dialog.
    if (!isFree()) return
    const isOpenerThere = cameFrom?.isConnected && isVisibleFocusable(cameFrom)
    focusElement(isOpenerThere ? cameFrom : document.getElementById(otherwiseId))
    // A dialog that follows this one takes the focus first.
    await nextTick()
    if (isFree()) focusHeading()
  }

  /** The dialog above may have been opened from elsewhere, and the focus is back there. */
  async function regain() {
    await nextTick()
    if (isTop() && !isInside()) focusElement(panel.value)
  }

  /** Without the focus anywhere, keys still belong to the topmost dialog and not to the page behind. */
  function catchLostKey(event: KeyboardEvent) {
    if (!isTop() || !isFocusLost()) return
    if (event.key === 'Escape') {
      event.preventDefault()
      event.stopPropagation()
      goBack()
    } else trapTabKey(event, panel.value)
  }

  /** What is disabled while the dialog works loses the focus. Whoever has to try again goes on where they were. */
  let workedFrom: Element | null = null
  watch(isBusy, async busy => {
    if (busy) workedFrom = document.activeElement
    else {
      await nextTick()
      if (isTop() && isFocusLost()) focusElement(workedFrom)
    }
  })

  return { take, giveBack, regain, keydown, catchLostKey }
}

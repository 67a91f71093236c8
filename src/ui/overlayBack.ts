import { forgetPress, ignoreDoublePress } from '@/lib/ignoreDoublePress'
import { listen } from '@/lib/listen'

/** Asked of the page before anything goes back; whoever cancels it has closed something instead. */
export const OVERLAY_BACK_EVENT = 'kivrel:overlay-back'

interface Overlay {
  /** Answers the back action. `false` leaves it to the overlay below; a busy overlay keeps it. */
  back: () => unknown
  /** An overlay of a higher rank stays before all others, whenever they open. */
  rank?: number
  /** The stacking number it asks for. */
  layer?: number
  /** What lay on it has closed: it is the topmost again. */
  uncovered?: () => void
}

/** All that is open now, the topmost last. */
const overlays: Required<Overlay>[] = []

/** Puts an overlay on the page's one stack; it stays there until `close` is called. */
export function openOverlay({ back, rank = 0, layer = 0, uncovered = () => {} }: Overlay) {
  const above = overlays.findIndex(other => other.rank > rank)
  const index = above < 0 ? overlays.length : above
  const overlay = { back, rank, layer: Math.max(layer, overlays[index - 1]?.layer ?? 0), uncovered }
  overlays.splice(index, 0, overlay)

  const isTop = () => overlays.at(-1) === overlay
  return {
    /** What was open before stays behind it, whatever number that had. */
    layer: overlay.layer,
    isTop,
    close() {
      const covered = isTop() ? overlays.at(-2) : undefined
      if (overlays.includes(overlay)) overlays.splice(overlays.indexOf(overlay), 1)
      covered?.uncovered()
      ignoreDoublePress()
    },
  }
}

/** The stacking number of all dialogs of a rank. */
export const dialogZIndex = (rank = 0) =>
  Number(getComputedStyle(document.documentElement).getPropertyValue('--layer-dialog')) + rank

/** Something lies over the page, and keys aren't meant for what is below. */
export const isPageCovered = () => overlays.length > 0

/** Whether something open has taken the back action. */
export function requestOverlayBack(): boolean {
  if (typeof globalThis.window?.dispatchEvent !== 'function' || typeof CustomEvent !== 'function')
    return false
  return !window.dispatchEvent(new CustomEvent(OVERLAY_BACK_EVENT, { cancelable: true }))
}

function answerBack(event: Event) {
  const isTaken = [...overlays].reverse().some(overlay => overlay.back() !== false)
  if (!isTaken) return
  forgetPress()
  event.preventDefault()
  event.stopImmediatePropagation()
}

// Whoever else listens has imported the event's name from here, so this listener comes before all others.
if (typeof window !== 'undefined') listen(window, OVERLAY_BACK_EVENT, answerBack, { capture: true })

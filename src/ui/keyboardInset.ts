import { listen } from '@/lib/listen'

/** No keyboard is lower, and no bar higher that a browser shows and hides, in pixels. */
const LOWEST = 120

/** How high the window has been at most, upright and on its side. */
const fullHeights = new Map<number, number>()

/**
 * The keyboard of a phone lies over the page without making it smaller. Whatever imports this module can
 * stay clear of it: the style variable `--keyboard` holds how much of the page's bottom it covers.
 * Some keyboards make the window smaller instead. The page has the class `has-keyboard` with both.
 * A browser may also move the page up under its upper edge, to show the field above the keyboard: what belongs to that
 * edge begins at `--view-top`.
 */
function measure(view: VisualViewport) {
  const { innerWidth, innerHeight } = window
  const isZoomed = view.scale > 1.01
  const covered = isZoomed ? 0 : Math.round(innerHeight - view.height - view.offsetTop)
  const fullHeight = Math.max(innerHeight, fullHeights.get(innerWidth) ?? 0)
  fullHeights.set(innerWidth, fullHeight)
  const { style, classList } = document.documentElement
  style.setProperty('--keyboard', `${Math.max(0, covered)}px`)
  style.setProperty('--view-top', `${isZoomed ? 0 : Math.max(0, view.offsetTop)}px`)
  classList.toggle('has-keyboard', !isZoomed && fullHeight - view.height > LOWEST)
  return covered
}

const view = globalThis.window?.visualViewport
if (view) {
  measure(view)
  listen(view, 'resize', () => {
    // What is being written in may have moved under something else.
    if (measure(view) > 0) document.activeElement?.scrollIntoView({ block: 'nearest' })
  })
  listen(view, 'scroll', () => measure(view))
}

/** The keyboard has come or gone: what stands above it isn't any more where people are about to press it. */
export const onKeyboardMove = (tellMoved: () => void) => (view ? listen(view, 'resize', tellMoved) : () => {})

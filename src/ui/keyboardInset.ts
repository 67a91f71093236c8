import { listen } from '@/lib/listen'

/**
 * The keyboard of a phone lies over the page without making it smaller. Whatever imports this module can
 * stay clear of it: the style variable `--keyboard` holds how much of the page's bottom it covers.
 */
function measure(view: VisualViewport) {
  const isZoomed = view.scale > 1.01
  const covered = isZoomed ? 0 : Math.round(window.innerHeight - view.height - view.offsetTop)
  document.documentElement.style.setProperty('--keyboard', `${Math.max(0, covered)}px`)
  return covered
}

const view = globalThis.window?.visualViewport
if (view) {
  listen(view, 'resize', () => {
    // What is being written in may have moved under something else.
    if (measure(view) > 0) document.activeElement?.scrollIntoView({ block: 'nearest' })
  })
  listen(view, 'scroll', () => measure(view))
}

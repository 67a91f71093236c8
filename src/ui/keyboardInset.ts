import { listen } from '@/lib/listen'

/**
 * The keyboard of a phone lies over the page without making it smaller. Whatever imports this module can
 * stay clear of it: the style variable `--keyboard` holds how much of the page's bottom it covers.
 */
function measure(view: VisualViewport) {
  const isZoomed = view.scale > 1.01
  const covered = isZoomed ? 0 : Math.round(window.innerHeight - view.height - view.offsetTop)
  document.documentElement.style.setProperty('--keyboard', `${Math.max(0, covered)}px`)
}

const view = globalThis.window?.visualViewport
if (view) {
  listen(view, 'resize', () => measure(view))
  listen(view, 'scroll', () => measure(view))
}

import { onScopeDispose, type Ref } from 'vue'
import type { RouteLocationNormalized, RouterScrollBehavior } from 'vue-router'
import { listen } from '@/lib/listen'
import { prefersLessMotion } from '@/lib/prefersLessMotion'
import { focusHeading } from '@/ui/dialogFocus'

const REMEMBERED_ENTRIES = 100
/** How long a screen may show nothing more on its way to the place where somebody has left it: lines may be slow. */
const GROWING_MS = 10_000

/** The frame around the screen where that scrolls, which is so above the bottom navigation; else the window does. */
export function getScrollableRouteViewport(): HTMLElement | null {
  const viewport = document.querySelector<HTMLElement>('.route-viewport--bottom-nav-inset')
  return viewport?.clientHeight && /auto|scroll/.test(getComputedStyle(viewport).overflowY) ? viewport : null
}

interface Place {
  path: string
  top: number
  left: number
}

let showsAnother: (() => boolean) | null = null

/** For a screen that always opens on its first tab: a scroll position left on another tab isn't restored. */
export function useFirstTabOnlyScrollRestoration(tab: Readonly<Ref<unknown>>) {
  const first = tab.value
  const isAnother = (showsAnother = () => tab.value !== first)
  onScopeDispose(() => showsAnother === isAnother && (showsAnother = null))
}

/** Back and a reload find the screen where somebody left it, be it the window or the frame that scrolls. */
export function createScrollRestoration(getCurrentRoute: () => RouteLocationNormalized) {
  /** The history entry shown last. While somebody leaves it, the browser may already stand on the next. */
  let shown: { position: number; path: string } | null = null
  /** By position in the history, the latest left last. */
  const places = new Map<number, Place>()
  /** The positions in the history whose screens were left with another tab than they begin with. */
  const changed = new Set<number>()

  // The router does so only for a page that nobody sees any more, and a new worker reloads one that is being read.
  listen(window, 'beforeunload', () => {
    // The entry may be that of the next screen already, which comes with the new page and begins at its top.
    if (!shown || shown.position !== history.state?.position) return
    const scroll = scrollY && !showsAnother?.() ? { top: scrollY, left: scrollX } : null
    history.replaceState({ ...history.state, scroll }, '')
  })

  function capturePosition(to: RouteLocationNormalized, from: RouteLocationNormalized) {
    if (shown?.path !== from.fullPath) return
    if (to.path !== from.path && showsAnother?.()) changed.add(shown.position)
    else changed.delete(shown.position)
    places.delete(shown.position)
    const viewport = getScrollableRouteViewport()
    if (!viewport) return
    const place: Place = { path: shown.path, top: viewport.scrollTop, left: viewport.scrollLeft }
    places.set(shown.position, place)
    if (places.size > REMEMBERED_ENTRIES) places.delete([...places.keys()][0]!)
    // The next screen may come with a new page, which knows no more than this.
    if (history.state?.position === shown.position) history.replaceState({ ...history.state, place }, '')
  }

  const scrollBehavior: RouterScrollBehavior = (to, _from, lastPosition) => {
    if (getCurrentRoute() !== to) return false
    const position: unknown = history.state?.position
    shown = Number.isInteger(position) ? { position: position as number, path: to.fullPath } : null
    const savedPosition = shown && changed.has(shown.position) ? null : lastPosition

    const viewport = getScrollableRouteViewport()
    const target = savedPosition ? null : document.getElementById(to.hash.slice(1))
    const behavior = prefersLessMotion() ? 'instant' : 'smooth'
    // Whoever goes on with the keyboard does so from there.
    if (target) focusHeading(target)
    if (!viewport) {
      if (!savedPosition) return target ? { el: target, behavior } : { top: 0, left: 0 }
      returnTo(document.documentElement, savedPosition.top, savedPosition.left)
      return false
    }

    if (target && viewport.contains(target)) {
      viewport.scrollTo({ top: offsetWithin(viewport, target), behavior })
    } else {
      const kept = history.state?.place as Place | undefined
      const place = savedPosition && shown && (places.get(shown.position) ?? kept)
      const { top, left } = place?.path === to.fullPath ? place : { top: 0, left: 0 }
      returnTo(viewport, top, left)
    }
    return { top: 0, left: 0, behavior: 'instant' }
  }

  /**
   * Screens fetch what they show: this goes on until the place is there, nothing more comes, somebody scrolls or presses
   * something, or another screen comes.
   */
  function returnTo(viewport: HTMLElement, top = 0, left = 0) {
    let entry: typeof shown | undefined = shown
    const stop = () => {
      if (shown === entry) viewport.style.overflowAnchor = ''
      entry = undefined
    }
    listen(window, 'pointerdown', stop, { once: true })
    // What comes late above the place would push it along with what stands there for now.
    viewport.style.overflowAnchor = top ? 'none' : ''
    const scroll = (before: number, end: number) => {
      viewport.scrollTo({ top, left, behavior: 'instant' })
      const reached = viewport.scrollTop
      if (reached > before) end = Date.now() + GROWING_MS
      const goOn = () => shown === entry && viewport.scrollTop === reached && Date.now() < end
      if (reached < top) requestAnimationFrame(() => (goOn() ? scroll(reached, end) : stop()))
      else setTimeout(stop, GROWING_MS)
    }
    scroll(-1, 0)
  }

  return { capturePosition, scrollBehavior }
}

function offsetWithin(viewport: HTMLElement, target: HTMLElement) {
  const distance = target.getBoundingClientRect().top - viewport.getBoundingClientRect().top
  const { scrollMarginTop } = getComputedStyle(target)
  const { scrollPaddingTop } = getComputedStyle(viewport)
  const room = (parseFloat(scrollMarginTop) || 0) + (parseFloat(scrollPaddingTop) || 0)
  return viewport.scrollTop + distance - viewport.clientTop - room
}

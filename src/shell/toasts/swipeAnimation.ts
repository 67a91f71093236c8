import { limit } from '@/lib/limit'
import { pause } from '@/lib/pause'

export type SwipeAxis = 'x' | 'y'

const FLY_OUT_MS = 180
/** How far beyond its own size the element flies. */
const BEYOND = 48

/** Draws a swipe over whatever styles the element has; they hold again as soon as the drawing is gone. */
export function createSwipeAnimation(element: HTMLElement) {
  const width = element.offsetWidth || 320
  const height = element.offsetHeight || 96
  const ownTransform = getComputedStyle(element).transform.replace('none', '')
  const moved = (x: number, y: number) => `translate(${x}px, ${y}px) ${ownTransform}`

  let drawing: Animation[] = []
  function clear() {
    for (const animation of drawing) animation.cancel()
    drawing = []
  }

  return {
    /** Along with the pointer, but hardly downwards, where there is no way out. */
    follow(axis: SwipeAxis, dx: number, dy: number) {
      const transform = axis === 'x' ? moved(dx, 0) : moved(0, dy > 0 ? 0.18 * dy : dy)
      const gone = axis === 'x' ? Math.abs(dx) / (1.15 * width) : -dy / (1.6 * height)
      const opacity = limit(1 - gone, 0.3, 1)
      clear()
      drawing = [element.animate([{ transform, opacity }], { fill: 'forwards' })]
    },

    springBack() {
      const { transform, opacity } = getComputedStyle(element)
      clear()
      element.animate([{ transform, offset: 0 }], {
        duration: 320,
        easing: 'cubic-bezier(0.34, 1.56, 0.64, 1)',
      })
      element.animate([{ opacity, offset: 0 }], { duration: 200, easing: 'ease' })
    },

    /** Resolves when the element is out of sight. If nobody removes it then, it comes back. */
    async flyOut(axis: SwipeAxis, dx: number) {
      const transform = axis === 'x' ? moved(Math.sign(dx) * (width + BEYOND), 0) : moved(0, -height - BEYOND)
      drawing.push(
        element.animate([{ transform, opacity: 0 }], {
          duration: FLY_OUT_MS,
          easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)',
          fill: 'forwards',
        }),
      )
      setTimeout(clear, FLY_OUT_MS + 1200)
      await pause(FLY_OUT_MS)
    },
  }
}

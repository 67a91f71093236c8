interface Edges {
  left: number
  top: number
  right: number
  bottom: number
}

const overlap = (one: Edges, other: Edges): Edges => ({
  left: Math.max(one.left, other.left),
  top: Math.max(one.top, other.top),
  right: Math.min(one.right, other.right),
  bottom: Math.min(one.bottom, other.bottom),
})
const widthOf = ({ left, right }: Edges) => Math.max(0, right - left)
const heightOf = ({ top, bottom }: Edges) => Math.max(0, bottom - top)

/** What the window shows, without what the keyboard covers. */
function visiblePage(): Edges {
  const { offsetLeft, offsetTop, width, height } = window.visualViewport ?? {
    offsetLeft: 0,
    offsetTop: 0,
    width: innerWidth,
    height: innerHeight,
  }
  return { left: offsetLeft, top: offsetTop, right: offsetLeft + width, bottom: offsetTop + height }
}

/** Whether people see at least half of the element, or as much of it as the frame can show, and nothing lies on it. */
export function isInView(element: Element | null, frame: Element | null | undefined): boolean {
  if (!element || !frame) return false
  const whole = element.getBoundingClientRect()
  const window = overlap(frame.getBoundingClientRect(), visiblePage())
  const seen = overlap(whole, window)
  const area = widthOf(seen) * heightOf(seen)
  const possible = Math.min(whole.width, widthOf(window)) * Math.min(whole.height, heightOf(window))
  if (!area || area < possible / 2) return false
  const top = document.elementFromPoint((seen.left + seen.right) / 2, (seen.top + seen.bottom) / 2)
  return element.contains(top)
}

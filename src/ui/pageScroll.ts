let locks = 0
let unlock: () => void

/** Holds the page behind an overlay still until every overlay has called the function it got. */
export function lockPageScroll(): () => void {
  if (locks++ === 0) unlock = hold()
  let held = true
  return () => {
    if (held && --locks === 0) unlock()
    held = false
  }
}

function hold() {
  const page = document.documentElement.style
  const body = document.body.style
  const { overscrollBehavior, scrollbarGutter } = page
  const { overflow } = body
  // The room of the scrollbar stays, so that nothing jumps when it goes.
  if (window.innerWidth > document.documentElement.clientWidth) page.scrollbarGutter = 'stable'
  page.overscrollBehavior = 'none'
  body.overflow = 'hidden'
  return () => {
    page.scrollbarGutter = scrollbarGutter
    page.overscrollBehavior = overscrollBehavior
    body.overflow = overflow
  }
}

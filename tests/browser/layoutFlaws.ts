/**
 * In the page: what reaches over its sides, words that reach over the part they stand in, and every control that can't be
 * scrolled clear of what lies on it.
 */
export async function layoutFlaws() {
  // What follows the size of something else does so a frame later.
  const waitFrames = async (frames: number) => {
    for (let frame = 0; frame < frames; frame++) await new Promise(requestAnimationFrame)
  }
  await waitFrames(3)

  const flaws: string[] = []
  const nameOf = (element: Element) =>
    `${element.tagName.toLowerCase()}.${element.getAttribute('class')} “${element.textContent?.trim().slice(0, 40)}”`
  const isSeen = (element: Element) =>
    element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
    !element.closest('[inert]')

  /** Tabs, maps and shortened lines keep to themselves what is too wide for them; screens mustn't. */
  const isKept = (element: Element): boolean => {
    const frame = element.parentElement
    if (!frame || frame === document.body) return false
    const { overflowX, overflowY, clipPath } = getComputedStyle(frame)
    const isScreen = /^(visible|clip)$/.test(overflowX) || (overflowX === 'hidden' && overflowY !== 'hidden')
    return !isScreen || clipPath !== 'none' || isKept(frame)
  }
  for (const element of document.body.querySelectorAll('*')) {
    const { left, right, width } = element.getBoundingClientRect()
    const isOver = width > 1 && (left < -1 || right > innerWidth + 1)
    if (isOver && isSeen(element) && !isKept(element)) flaws.push(`too wide: ${nameOf(element)}`)
  }

  /** Cut down to nothing: only readers get it. */
  const isHeardOnly = (element: Element | null): boolean =>
    element !== null &&
    (getComputedStyle(element).clipPath === 'inset(50%)' || isHeardOnly(element.parentElement))
  const words = document.createRange()
  for (const element of document.body.querySelectorAll('*')) {
    const text = [...element.childNodes].find(node => node instanceof Text && node.data.trim())
    if (!text) continue
    const { display, overflowX, whiteSpace } = getComputedStyle(element)
    // A space at the end of a line counts where spaces are kept.
    if (/inline$|contents/.test(display) || overflowX !== 'visible' || whiteSpace === 'pre-wrap') continue
    words.selectNodeContents(text)
    const over = words.getBoundingClientRect().right - element.getBoundingClientRect().right
    if (over > 1 && isSeen(element) && !isHeardOnly(element))
      flaws.push(`words ${Math.round(over)} px too wide: ${nameOf(element)}`)
  }

  const isFramed = document.querySelector('.route-viewport--bottom-nav-inset')
  if (isFramed && document.documentElement.scrollHeight > innerHeight + 1) {
    flaws.push('the window scrolls, too, and shows nothing there')
  }

  /** What lies on the middle of a control, once it has been scrolled there. */
  const findCover = async (control: Element, block: ScrollLogicalPosition) => {
    control.scrollIntoView({ block, inline: 'center', behavior: 'instant' })
    // Long lists take no presses while they move.
    for (let frame = 0; frame < 30 && getComputedStyle(control).pointerEvents === 'none'; frame++)
      await waitFrames(1)
    const look = () => {
      const [place] = control.getClientRects()
      if (!place) return null // it was there only as long as the end of the list was out of sight
      const { x, y, width, height } = place
      const top = document.elementFromPoint(x + width / 2, y + height / 2)
      return (control.closest('label') ?? control).contains(top) ? null : top ? nameOf(top) : 'the edge'
    }
    if (!look()) return null
    // What leads to the end of a list goes only once somebody is there.
    await waitFrames(3)
    return look()
  }
  // What a dialog or a menu covers is meant to be covered.
  const shown =
    [...document.querySelectorAll('[aria-modal=true], [role=menu], .header-panel')].at(-1) ?? document
  for (const control of shown.querySelectorAll('a, button, input, select, textarea')) {
    if (!isSeen(control) || control.closest('.leaflet-container')) continue
    const covers: string[] = []
    // The middle again: a list that has just got another height may have gone back to its end the first time.
    const ways = ['center', 'start', 'end', 'center'] as const
    for (const block of ways) {
      const cover = await findCover(control, block)
      if (!cover) break
      covers.push(cover)
    }
    if (covers.length === ways.length)
      flaws.push(`covered: ${nameOf(control)} by ${[...new Set(covers)].join(', ')}`)
  }
  return flaws
}

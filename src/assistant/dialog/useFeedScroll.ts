import { nextTick, onMounted, onScopeDispose, ref, watch, type Ref } from 'vue'

/** So near the end one is there, in pixels. */
const NEAR = 48

/** What an eye rests on: a question, or a part of an answer. */
const PARTS = '.message, .assistant-dialog-answer > *'

interface Place {
  width: number
  height: number
  isAtEnd: boolean
  /** What lies under the top edge, how much of it has passed that edge, and how far below it begins. */
  part?: Element
  passed: number
  below: number
}

/**
 * Keeps the place of the feed. What is new is shown from its beginning, to whoever was at the end or has asked for it.
 * The same words stay in sight when a keyboard opens, the phone is turned, or more is drawn above them.
 */
export function useFeedScroll(
  feed: Readonly<Ref<HTMLElement | null>>,
  { above, content, asked }: { above: () => number; content: () => string; asked: () => string },
) {
  const isLatestBelow = ref(false)
  let place: Place | null = null
  /** The person has asked, and hasn't scrolled since. */
  let isWaiting = false
  /** Where the feed has been scrolled to from here, and not by a person. */
  let ownTop = -1

  const latestIn = (element: HTMLElement) =>
    [...element.querySelectorAll('.talk-turn:not(.is-continued)')].at(-1)
  const end = ({ scrollHeight, clientHeight }: HTMLElement) => scrollHeight - clientHeight
  const distance = (element: HTMLElement, part: Element) =>
    part.getBoundingClientRect().top - element.getBoundingClientRect().top - element.clientTop

  function look(element: HTMLElement) {
    const latest = latestIn(element)
    const room = end(element) - element.scrollTop
    isLatestBelow.value = latest !== undefined && Math.min(distance(element, latest), room) > NEAR

    const part = [...element.querySelectorAll(PARTS)].find(
      one => one.clientHeight > 0 && distance(element, one) + one.clientHeight > 1,
    )
    const top = part ? distance(element, part) : 0
    place = {
      width: element.clientWidth,
      height: element.clientHeight,
      isAtEnd: room <= NEAR,
      part,
      passed: part ? Math.max(0, -top) / part.clientHeight : 0,
      below: Math.max(0, top),
    }
  }

  function scrollTo(element: HTMLElement, top: number) {
    element.scrollTop = top
    ownTop = element.scrollTop
    look(element)
  }

  /** Scrolls back to the words that were in sight. */
  function returnTo(element: HTMLElement, { part, passed, below }: Place) {
    if (!part?.isConnected) return look(element)
    const top = element.scrollTop + distance(element, part) + passed * part.clientHeight
    scrollTo(element, top - below)
  }

  function scrollToLatest() {
    const element = feed.value
    const latest = element && latestIn(element)
    if (element && latest) scrollTo(element, element.scrollTop + distance(element, latest))
  }

  /** The person may have scrolled. */
  function keepPlace() {
    const element = feed.value
    if (!element || !place) return
    if (element.scrollTop !== ownTop) isWaiting = false
    const isSameSize = element.clientWidth === place.width && element.clientHeight === place.height
    if (isSameSize) look(element)
  }

  function onResize() {
    const element = feed.value
    if (!element || !place) return
    const { width, height, isAtEnd } = place
    if (element.clientWidth === width && element.clientHeight === height) return
    const written = element.querySelector(':is(textarea, input):focus')
    if (written) {
      written.scrollIntoView({ block: 'nearest' })
      look(element)
    } else if (isAtEnd) scrollTo(element, end(element))
    else returnTo(element, place)
  }

  watch(above, async () => {
    if (feed.value) look(feed.value)
    await nextTick()
    if (feed.value && place) returnTo(feed.value, place)
  })
  watch(content, async () => {
    const follows = isWaiting || place?.isAtEnd
    await nextTick()
    if (follows) scrollToLatest()
    else if (feed.value) look(feed.value)
  })
  watch(asked, async question => {
    if (!question) return
    isWaiting = true
    await nextTick()
    scrollToLatest()
  })

  const observer = new ResizeObserver(onResize)
  onScopeDispose(() => observer.disconnect())
  onMounted(() => {
    scrollToLatest()
    look(feed.value!)
    observer.observe(feed.value!)
  })

  return { isLatestBelow, scrollToLatest, keepPlace }
}

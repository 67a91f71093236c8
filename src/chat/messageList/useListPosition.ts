import { computed, nextTick, ref, shallowRef, watch, type Ref } from 'vue'
import type { VirtualizerHandle } from 'virtua/vue'
import { pause } from '@/lib/pause'
import type { ListRow } from './listRows'

/** What stays where it is while rows come, go and grow, until the person scrolls. */
interface Hold {
  key: string
  align: 'start' | 'center' | 'end'
}
const END: Hold = { key: 'end', align: 'end' }

/** So far above the end people want a way back. */
const FAR = 200

/** Where many write at once, the list takes up together what has come in this time, in milliseconds. */
const REST = 100

/**
 * Keeps the place of the list: the end, for whoever is there; a message that was looked up; else the row under the eye.
 */
export function useListPosition(
  rows: Readonly<Ref<ListRow[]>>,
  scroller: Readonly<Ref<HTMLElement | null>>,
  list: Readonly<Ref<VirtualizerHandle | null>>,
) {
  /** The rows as the list has them: a change above the eye reaches it before those below. */
  const shown = shallowRef(rows.value)
  const isAbove = ref(false)
  const hold = shallowRef<Hold | null>(END)
  const fromEnd = ref(0)
  /**
   * Safari's engine sometimes tells that rows have no height, just while it lays them out. Until it tells the right one
   * they must stay in the page, and nothing is where it belongs.
   */
  const flat = shallowRef<string[]>([])
  const placeOf = computed(() => new Map(shown.value.map(({ key }, place) => [key, place])))
  const isMeasured = () => !flat.value.some(key => placeOf.value.has(key))
  let top = 0

  /**
   * The first row in sight that stays in the list. There is none until the list knows its height: it draws nothing before,
   * and a jump from those first moments would have it look for rows behind the end.
   */
  function rowUnderEye(next: readonly ListRow[]) {
    if (!list.value?.viewportSize || !scroller.value) return
    const places = new Map(next.map(({ key }, place) => [key, place]))
    for (let old = list.value.findItemIndex(scroller.value.scrollTop); old < shown.value.length; old++) {
      const now = places.get(shown.value[old]!.key)
      if (now !== undefined) return { old, now }
    }
  }

  let isMoving = false
  /** Browsers tell of scrolling with the next frame. Rows that change before it would bring people back. */
  function hearScrolling() {
    const element = scroller.value
    if (isMoving || !element || element.scrollTop === list.value?.scrollOffset) return
    element.dispatchEvent(new Event('scroll'))
  }

  let following: Promise<void> | null = null
  let rest: Promise<void> | null = null
  let resting = new AbortController()
  const follow = () => (following ??= takeUp())

  async function takeUp() {
    await rest
    hearScrolling()
    isMoving = true
    while (shown.value !== rows.value) {
      const next = rows.value
      const eye = rowUnderEye(next)
      if (eye && eye.now !== eye.old) {
        shown.value = [...next.slice(0, eye.now), ...shown.value.slice(eye.old)]
        isAbove.value = true
        await nextTick()
      }
      shown.value = next
      isAbove.value = false
      await nextTick()
    }
    isMoving = false
    following = null
    place()
    resting = new AbortController()
    rest = pause(REST, resting.signal)
  }
  watch(rows, follow)

  function place() {
    const element = scroller.value
    if (!element || !list.value || !isMeasured()) return
    const row = hold.value ? placeOf.value.get(hold.value.key) : undefined
    if (hold.value === END) element.scrollTop = element.scrollHeight
    else if (hold.value && row !== undefined) {
      const free = element.clientHeight - list.value.getItemSize(row)
      const above = { start: 0, center: Math.max(0, free / 2), end: free }[hold.value.align]
      element.scrollTop = list.value.getItemOffset(row) - above
    }
    look()
    if (fromEnd.value <= 2 && isEndDrawn()) hold.value = END
  }
  /** Rows are hidden until their height is known. Before that the end may seem nearer than it is. */
  function isEndDrawn() {
    const end = scroller.value!.querySelector('[data-row=end]')
    return end !== null && getComputedStyle(end).visibility === 'visible'
  }

  function look() {
    const { scrollTop, scrollHeight, clientHeight } = scroller.value!
    top = scrollTop
    fromEnd.value = scrollHeight - clientHeight - scrollTop
  }

  /** Whoever scrolls lets go of what was held, and takes hold of the end by coming there. */
  function onScroll() {
    // The browser still tells of it when the list has already gone.
    if (!scroller.value || !isMeasured()) return
    const before = top
    look()
    // Else the list has gone there itself, perhaps before it knows how high the last rows are.
    if (top !== before) hold.value = fromEnd.value <= 2 ? END : null
  }

  function goTo(target: Hold) {
    hearScrolling()
    hold.value = target
    resting.abort() // whoever goes somewhere doesn't wait
    return follow()
  }
  /** Others go on reading. */
  function goFromEnd(target: Hold) {
    hearScrolling()
    if (hold.value === END) void goTo(target)
  }

  /** Sizes have changed. */
  function onResize() {
    const rows = shown.value.filter((_, place) => list.value?.getItemSize(place) === 0)
    if (rows.length || flat.value.length) flat.value = rows.map(({ key }) => key)
    void nextTick(place)
  }

  return {
    shown,
    isAbove: isAbove as Readonly<Ref<boolean>>,
    placeOf,
    flat: flat as Readonly<Ref<string[]>>,
    inSight() {
      const { scrollTop, clientHeight } = scroller.value!
      const first = list.value!.findItemIndex(scrollTop)
      return shown.value.slice(first, list.value!.findItemIndex(scrollTop + clientHeight) + 1)
    },
    /** What comes is followed. */
    isFollowing: computed(() => hold.value === END),
    isNearEnd: computed(() => fromEnd.value <= FAR),
    onScroll,
    onResize,
    goTo,
    goFromEnd,
    goToEnd: () => goTo(END),
  }
}

export type ListPosition = ReturnType<typeof useListPosition>

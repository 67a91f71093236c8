import { ref, shallowRef, type ShallowRef } from 'vue'
import { useHelperPositionSocket } from './adminSocket'
import { parseLivePosition, type OnlineUserPosition } from './onlineUsers'

type LivePosition = ReturnType<typeof parseLivePosition>
export interface LiveFeedEntry extends LivePosition {
  key: number
}

const SHOW_EVERY_MS = 100
const PULSE_EVERY_MS = 3000
const FEED_EVERY_MS = 10_000
const FEED_LENGTH = 50

/** Whether it is time again for something about somebody. */
function every(ms: number) {
  const last = new Map<string, number>()
  return (id: string) => {
    const now = performance.now()
    if (now - (last.get(id) ?? -Infinity) < ms) return false
    last.set(id, now)
    return true
  }
}

/** Keeps people where they are by now, and tells of helpers on the way; of each one not too often. */
export function useLiveHelpers(
  people: ShallowRef<ReadonlyMap<string, OnlineUserPosition>>,
  {
    moved,
    pulse,
    isPulsing,
  }: {
    moved(person: LivePosition): void
    pulse(person: LivePosition): void
    /** Whether people want to see the pulses. */
    isPulsing(): boolean
  },
) {
  const received = ref(0)
  /** Newest first. */
  const feed = shallowRef<LiveFeedEntry[]>([])
  const isPulseDue = every(PULSE_EVERY_MS)
  const isFeedDue = every(FEED_EVERY_MS)

  function hear(sent: unknown, known: Map<string, OnlineUserPosition>) {
    const person = read(sent, known)
    if (!person) return
    const { id } = person
    known.set(id, person)
    received.value++
    moved(person)
    if (isPulsing() && isPulseDue(id)) pulse(person)
    if (isFeedDue(id)) {
      feed.value = [{ ...person, key: received.value }, ...feed.value].slice(0, FEED_LENGTH)
    }
  }
  /** What nobody vouches for is nobody's position. */
  function read(sent: unknown, known: Map<string, OnlineUserPosition>) {
    try {
      return parseLivePosition(sent, id => known.get(id))
    } catch {
      return null
    }
  }

  /** Shown together: with hundreds on the way, a new picture for each would leave the page no time for anything else. */
  const waiting: unknown[] = []
  function show() {
    const now = new Map(people.value)
    for (const sent of waiting.splice(0)) hear(sent, now)
    people.value = now
  }
  function collect(sent: unknown) {
    if (waiting.push(sent) === 1) setTimeout(show, SHOW_EVERY_MS)
  }

  return { isConnected: useHelperPositionSocket(collect), received, feed }
}

import { asRecord } from '@/lib/unknown'

/** No date is later. */
const LAST_TIME = 8.64e15

/** The first of the fields that reads as a time, in milliseconds. Some sources tell seconds, some a date. */
export function readLocationTimestamp(record: unknown, keys = ['timestamp']): number | null {
  for (const key of keys) {
    const value = asRecord(record)[key]
    const time = typeof value === 'string' ? Date.parse(value) : value
    if (typeof time !== 'number' || !(time > 0 && time <= LAST_TIME)) continue
    return time < 1e11 ? time * 1000 : time
  }
  return null
}

interface TimestampOrder {
  candidateTimestamp: number | null
  lastAcceptedTimestamp: number | null
  nowMs: number
  allowLocalClockRollback?: boolean
  clockRollbackToleranceMs?: number
}

/** Whether a position is newer than the last one, also after somebody has set the device's clock back. */
export function acceptMonotonicTimestamp({
  candidateTimestamp: candidate,
  lastAcceptedTimestamp: last,
  nowMs,
  allowLocalClockRollback = false,
  clockRollbackToleranceMs = 30_000,
}: TimestampOrder) {
  if (candidate == null) return { accepted: true, nextTimestamp: last, reason: 'timestamp-missing' }
  if (last == null || candidate >= last) {
    return { accepted: true, nextTimestamp: candidate, reason: 'monotonic' }
  }
  const latest = nowMs + clockRollbackToleranceMs
  if (allowLocalClockRollback && last > latest && candidate <= latest) {
    return { accepted: true, nextTimestamp: candidate, reason: 'local-clock-rollback' }
  }
  return { accepted: false, nextTimestamp: last, reason: 'stale' }
}

/** The phone numbers what it wants shown: by generation, and by sequence within one. */
export interface PresentationOrder {
  generation: number
  sequence: number
}

/** The order that an event carries, which may be malformed; undefined when it carries none. */
function readOrder(event: unknown): PresentationOrder | undefined {
  const { presentationGeneration: generation, presentationSequence: sequence } = asRecord(event)
  if (generation == null && sequence == null) return undefined
  return { generation, sequence } as PresentationOrder
}

const isCount = (value: unknown) => Number.isSafeInteger(value) && (value as number) > 0

/** Lets nothing pass that the phone meant to be shown before what has already passed. */
export function createPresentationOrderGate() {
  let newest: PresentationOrder | null = null

  function shouldDeliverOrder(order: PresentationOrder | null | undefined): boolean {
    if (!order) return newest === null
    const { generation, sequence } = order
    if (!isCount(generation) || !isCount(sequence)) return false
    const ahead = newest ? generation - newest.generation || sequence - newest.sequence : 1
    if (ahead > 0) newest = { generation, sequence }
    return ahead >= 0
  }

  return {
    shouldDeliver: (event: unknown) => shouldDeliverOrder(readOrder(event)),
    shouldDeliverOrder,
    /** The newest order that has passed. */
    get current() {
      return newest
    },
  }
}

let presented: { order?: PresentationOrder } | null = null

/** Runs `deliver` so that whoever it calls can ask for the order of the phone's event. */
export function runInPresentationContext(event: unknown, deliver: () => void) {
  const outer = presented
  presented = { order: readOrder(event) }
  try {
    deliver()
  } finally {
    presented = outer
  }
}

/** Whether the caller is just being told of an event of the phone. */
export const isInPresentationContext = () => presented !== null

export const getPresentationContext = (): PresentationOrder | undefined =>
  presented?.order && { ...presented.order }

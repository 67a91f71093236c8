const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** A stretch of time in the largest unit that is whole in it; less than a minute is none. */
export function durationInLargestUnit(ms: number) {
  if (ms < HOUR) return { unit: 'minute', count: Math.max(0, Math.floor(ms / MINUTE)) } as const
  if (ms < DAY) return { unit: 'hour', count: Math.floor(ms / HOUR) } as const
  return { unit: 'day', count: Math.floor(ms / DAY) } as const
}

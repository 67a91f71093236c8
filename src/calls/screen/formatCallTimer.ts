const twoDigits = (count: number) => String(count).padStart(2, '0')

/** Minutes and seconds; an hour is sixty minutes, as on a stopwatch. */
export const formatCallTimer = (seconds: number) =>
  `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`

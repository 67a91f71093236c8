import { minutesAndSeconds } from '@/lib/minutesAndSeconds'

/** Minutes and seconds; an hour is sixty minutes, as on a stopwatch. */
export const formatCallTimer = (seconds: number) => minutesAndSeconds(seconds).padStart(5, '0')

import { formatCallDuration } from '@/chat/calls/callOutcome'

export const UNKNOWN = '—'

/** A talk that never came about has no length. */
export const talkLength = (seconds: number | null | undefined): string =>
  seconds ? formatCallDuration(seconds) : UNKNOWN

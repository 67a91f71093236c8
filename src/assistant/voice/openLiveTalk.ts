import { codedError } from '@/lib/codedError'
import type { Lifetime } from '@/lib/createLifetime'

/** The other end: what it says, and how loud both are. */
export interface LiveTalk {
  interrupt(): void
  /** Of what both say. */
  meter: AnalyserNode
}

export async function openLiveTalk(_talk: Lifetime, _context: AudioContext): Promise<LiveTalk> {
  throw codedError('ASSISTANT_VOICE_SESSION_UNAVAILABLE')
}

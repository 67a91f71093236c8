/** Held by the one who must be heard undisturbed: a call or a live talk with the assistant. */
interface CriticalAudioPermit {
  readonly ownerId: string
  readonly generation: number
}

/** Taken by every other sound before it plays, and worth nothing after the next claim or release. */
export interface AudioPermit {
  readonly generation: number
}

interface CriticalAudioSession {
  readonly active: boolean
  readonly ownerId: string | null
  readonly generation: number
}

export const CRITICAL_SESSION_EVENT = 'kivrel:critical-session'

declare global {
  interface Window {
    /** For whoever comes too late for the event: meanwhile nothing may update or reload the page. */
    __kivrelCriticalSessionActive?: boolean
  }
  interface WindowEventMap {
    [CRITICAL_SESSION_EVENT]: CustomEvent<CriticalAudioSession>
  }
}

let held: CriticalAudioPermit | null = null
let generation = 0

export const isCriticalAudioSessionActive = () => held !== null

export const getCriticalAudioSessionSnapshot = (): CriticalAudioSession => ({
  active: held !== null,
  ownerId: held?.ownerId ?? null,
  generation,
})

function hand(permit: CriticalAudioPermit | null) {
  held = permit
  const detail = getCriticalAudioSessionSnapshot()
  window.__kivrelCriticalSessionActive = detail.active
  window.dispatchEvent(new CustomEvent(CRITICAL_SESSION_EVENT, { detail }))
}

/** Takes the session over from any other owner, who can't release it any more then. */
export function claimCriticalAudioSession(owner: string): CriticalAudioPermit {
  const ownerId = owner.trim()
  if (!ownerId) throw new TypeError('Critical audio session ownerId is required')
  if (held?.ownerId === ownerId) return held
  const permit = { ownerId, generation: ++generation }
  hand(permit)
  return permit
}

/** Whether the permit was the one in force, and is no more. */
export function releaseCriticalAudioSession(permit: CriticalAudioPermit | null): boolean {
  if (!permit || permit !== held) return false
  generation++
  hand(null)
  return true
}

export const captureAudioPermit = (): AudioPermit | null => (held ? null : { generation })

export const isAudioPermitCurrent = (permit: AudioPermit | null): boolean =>
  !held && permit?.generation === generation

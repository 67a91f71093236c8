import type { Call } from '../call'

export function toggleMute({ state }: Call): boolean {
  state.isMuted = !state.isMuted
  for (const track of state.localStream?.getAudioTracks() ?? []) track.enabled = !state.isMuted
  return true
}

/** Turns the camera off and on; in a call by voice it makes one by video of it. */
export async function toggleVideo(_call: Call): Promise<boolean> {
  return false
}

/** From the front to the back, or to the next one. */
export async function switchCamera(_call: Call): Promise<boolean> {
  return false
}

import type { Call } from '../call'

/** Switches the phone's loudspeakers to a talk. Rejects where the phone refuses. */
export async function openCallAudio(_call: Call) {}

/** Sends the sound where the person wants it. */
export async function settleInitialAudioRoute(_call: Call) {}

/** The control beside the camera: in a browser it turns the other's voice off and on. */
export function toggleAudioOutputControl({ state }: Call) {
  state.isSpeakerOn = !state.isSpeakerOn
}

import { watch } from 'vue'
import { pause } from '@/lib/pause'
import {
  audioSession,
  readAudioSessionResult,
  type AudioOutputs,
  type AudioSessionReply,
} from '@/phone/audioSession'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import type { AudioOutput } from '../callState'
import { runCallControlLane } from '../setup/runCallControlLane'
import {
  assertCallAudioSessionActive,
  audioOutputFromSessionResult,
  chooseAudioOutput,
  isHeadset,
  isOutputsSnapshotForGeneration,
  normalizeAudioOutputsSnapshot,
  retryAudioRoute,
} from './audioRoutes'
import { restartRemoteAudio } from './remoteAudio'

/** The phone needs a moment to switch before the voice is heard from the new output. */
const SWITCHING_MS = 150

function show({ state }: Call, output: AudioOutput | null, isConfirmed: boolean) {
  state.confirmedAudioOutput = output
  state.audioRouteConfirmed = isConfirmed && output === state.selectedAudioOutput
  state.isSpeakerOn = (output ?? state.selectedAudioOutput) === 'speaker'
}

/** Takes over where the sound can go and goes. Whether the person's wish has changed with it. */
function applyAudioOutputsSnapshot(call: Call, told: AudioOutputs): boolean {
  const { state } = call
  const snapshot = normalizeAudioOutputsSnapshot(told)
  if (call.isOver || !isOutputsSnapshotForGeneration(snapshot, audioSession.activeSessionGeneration))
    return false
  const before = state.selectedAudioOutput
  state.selectedAudioOutput = chooseAudioOutput(before, snapshot, {
    callType: state.callType,
    previousOutputs: state.availableAudioOutputs,
  })
  state.availableAudioOutputs = snapshot.outputs
  show(call, snapshot.selectedOutput, snapshot.routeConfirmed)
  return state.selectedAudioOutput !== before
}

/** Already, not in a moment. */
const isRouted = (reply: AudioSessionReply) => reply.success === true && readAudioSessionResult(reply).active

/** Sends the sound where it is wanted by now, and says so once the phone confirms it. */
async function route(call: Call): Promise<boolean> {
  const { state } = call
  const output = state.selectedAudioOutput
  const reply = await audioSession.setOutput(output)
  if (call.isOver) return false
  const isConfirmed = isRouted(reply)
  if (isConfirmed && reply.routeChanged && output !== state.confirmedAudioOutput)
    void pause(SWITCHING_MS).then(() => restartRemoteAudio(call))
  if (isConfirmed) show(call, output, true)
  else state.audioRouteConfirmed = false
  return isConfirmed
}
const routeInTurn = (call: Call) => runCallControlLane(call, 'audio-route', () => route(call))

/** Once the voice plays, phones like to send it elsewhere. */
async function confirmAudioRouteAfterPlayback(call: Call, playback: number) {
  const isCurrent = () => {
    const now = call.state.remoteAudioPlaybackState
    return !call.isOver && now?.status === 'playing' && now.generation === playback
  }
  applyAudioOutputsSnapshot(call, await audioSession.getAvailableOutputs())
  const isConfirmed = await retryAudioRoute({ isCurrent, applyRoute: () => routeInTurn(call) })
  if (!isConfirmed && isCurrent()) logger.warn('The phone doesn’t confirm where the other’s voice is heard.')
}

/** Switches the phone's loudspeakers to a talk. Rejects where the phone refuses. */
export async function startCallAudioSession(call: Call) {
  const { state } = call
  call.whenOver(() => void audioSession.deactivateCallMode())
  const reply = await audioSession.activateCallMode(state.callType)
  call.signal.throwIfAborted()
  assertCallAudioSessionActive(reply, { isNative: true })
  state.selectedAudioOutput = audioOutputFromSessionResult(reply)
  show(call, isRouted(reply) ? state.selectedAudioOutput : null, isRouted(reply))

  call.whenOver(
    audioSession.onOutputsChanged(outputs => {
      if (applyAudioOutputsSnapshot(call, outputs)) void routeInTurn(call)
    }),
  )
  call.run(() =>
    watch(
      () => state.remoteAudioPlaybackState,
      playback => playback?.status === 'playing' && confirmAudioRouteAfterPlayback(call, playback.generation),
    ),
  )
}

/** Sends the sound where the person wants it. */
export async function settleInitialAudioRoute(call: Call) {
  const { state } = call
  applyAudioOutputsSnapshot(call, await audioSession.getAvailableOutputs())

  const { availableAudioOutputs: outputs } = state
  const wantsSpeaker = () => !call.isOver && state.selectedAudioOutput === 'speaker'
  if (wantsSpeaker() && outputs.includes('earpiece') && !outputs.some(isHeadset)) {
    // Phones that believe to be there already don't switch: once to the ear and back.
    const applyRoute = async () => isRouted(await audioSession.setOutput('earpiece'))
    await retryAudioRoute({ isCurrent: wantsSpeaker, applyRoute, delays: [0, 100, 200] })
  }
  const isCurrent = () => !call.isOver
  await retryAudioRoute({ isCurrent, applyRoute: () => route(call), delays: [0, 100, 200, 400] })
}

/** One of those that the phone offers. */
export async function selectAudioOutput(call: Call, output: AudioOutput) {
  const { state } = call
  if (!state.availableAudioOutputs.includes(output)) return false
  state.selectedAudioOutput = output
  show(call, null, false)
  return routeInTurn(call)
}

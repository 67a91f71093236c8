import { pause } from '@/lib/pause'
import { readAudioSessionResult, type AudioOutputs, type AudioSessionReply } from '@/phone/audioSession'
import { AUDIO_OUTPUTS, type AudioOutput, type CallType } from '../callState'

/** What the phone says about its outputs, as far as it can be used. */
interface OutputsSnapshot {
  outputs: AudioOutput[]
  selectedOutput: AudioOutput | null
  routeConfirmed: boolean
  sessionGeneration: number
}

const knownOutput = (told: unknown) =>
  AUDIO_OUTPUTS.find(output => output === String(told).trim().toLowerCase()) ?? null

const HEADSETS: readonly (AudioOutput | null)[] = ['bluetooth', 'headphones']
export const isHeadset = (output: AudioOutput | null) => HEADSETS.includes(output)

/** Without the phone's sound there is no call: what it says about that goes to the log. */
export function assertCallAudioSessionActive(reply: AudioSessionReply, { isNative = false } = {}) {
  if (isNative && !readAudioSessionResult(reply).active)
    throw new Error(reply.error || reply.message || 'Native call audio session was not activated')
  return true
}

export const audioOutputFromSessionResult = (
  { output }: Pick<AudioSessionReply, 'output'>,
  fallback: AudioOutput = 'speaker',
) => knownOutput(output) ?? fallback

export function normalizeAudioOutputsSnapshot(snapshot: Partial<AudioOutputs>): OutputsSnapshot {
  const listed = snapshot.outputs?.map(knownOutput) ?? []
  const outputs = AUDIO_OUTPUTS.filter(output => listed.includes(output))
  if (!outputs.length) outputs.push('speaker')
  const selected = knownOutput(snapshot.output)
  const selectedOutput = selected && outputs.includes(selected) ? selected : null
  const { sessionGeneration = 0 } = snapshot
  return {
    outputs,
    selectedOutput,
    routeConfirmed: selectedOutput !== null && snapshot.routeConfirmed === true,
    sessionGeneration: Number.isSafeInteger(sessionGeneration) ? Math.max(0, sessionGeneration) : 0,
  }
}

export const isOutputsSnapshotForGeneration = (
  { sessionGeneration }: Pick<OutputsSnapshot, 'sessionGeneration'>,
  generation: number,
) => generation > 0 && sessionGeneration === generation

/** Whoever puts headphones on wants to hear there. Otherwise the wish counts, as long as the output is there. */
export function chooseAudioOutput(
  desired: AudioOutput,
  { outputs, selectedOutput }: Pick<OutputsSnapshot, 'outputs' | 'selectedOutput'>,
  { callType = 'audio' as CallType, previousOutputs = [] as readonly AudioOutput[] } = {},
): AudioOutput {
  if (selectedOutput && isHeadset(selectedOutput) && !previousOutputs.includes(selectedOutput))
    return selectedOutput
  const usual: AudioOutput = callType === 'video' ? 'speaker' : 'earpiece'
  return [desired, usual, ...outputs].find(output => outputs.includes(output))!
}

interface RouteRun {
  isCurrent: () => boolean
  applyRoute: () => Promise<boolean>
  /** Phones send the sound elsewhere a moment later: each of these pauses ends with the route set anew. */
  delays?: readonly number[]
}

/** Whether the sound goes there in the end. */
export async function retryAudioRoute({
  isCurrent,
  applyRoute,
  delays = [0, 250, 750, 1500, 3000],
}: RouteRun): Promise<boolean> {
  let isApplied = false
  for (const delay of delays) {
    if (delay) await pause(delay)
    if (!isCurrent()) return false
    isApplied = await applyRoute()
  }
  return isApplied && isCurrent()
}

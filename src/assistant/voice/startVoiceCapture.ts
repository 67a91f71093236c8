import { codedError } from '@/lib/codedError'
import type { Lifetime } from '@/lib/createLifetime'
import { listen } from '@/lib/listen'
import { MICROPHONE_CONSTRAINTS } from '@/lib/microphone'
import processorUrl from './captureProcessor.js?url&no-inline'
import { endTalkOnError } from './endTalkOnError'

/** 20 ms of sound: 480 samples of 16 bits. */
const FRAME_BYTES = 960
/** What is older would be answered too late. */
const MOST_LATE_S = 0.25

interface Frame {
  type: 'frame'
  pcm: ArrayBuffer
  /** Counts from 1 without a gap. */
  sequence: number
  /** By the clock of the sound. */
  audioEndTime: number
}
type Message = Frame | { type: 'error'; code: string }

const failure = (cause: string) => codedError(`ASSISTANT_VOICE_CAPTURE_${cause}`)

async function openMicrophone(talk: Lifetime) {
  try {
    return await talk.capture({ audio: { ...MICROPHONE_CONSTRAINTS, channelCount: 1 } })
  } catch (refusal) {
    talk.signal.throwIfAborted()
    throw failure((refusal as Error).name === 'NotAllowedError' ? 'PERMISSION_DENIED' : 'FAILED')
  }
}

/**
 * Turns the microphone on and hands its sound over in frames, until the talk is over. A microphone that goes away ends
 * the talk, and so does a page that can't keep up.
 */
export async function startVoiceCapture(
  talk: Lifetime,
  context: AudioContext,
  hand: (frame: ArrayBuffer) => void,
): Promise<AudioNode> {
  await talk.during(context.audioWorklet.addModule(processorUrl))
  const stream = await talk.during(openMicrophone(talk))
  const tracks = stream.getAudioTracks()
  if (!tracks.length || tracks.some(({ readyState }) => readyState !== 'live')) throw failure('ENDED')

  const microphone = context.createMediaStreamSource(stream)
  const processor = new AudioWorkletNode(context, 'kivrel-voice-capture', {
    channelCount: 1,
    channelCountMode: 'explicit',
    outputChannelCount: [1],
  })
  let taken = 0
  function take(message: Message) {
    if (message.type === 'error') throw failure('BACKPRESSURE')
    const { pcm, sequence, audioEndTime } = message
    const isNext = sequence === taken + 1 && pcm.byteLength === FRAME_BYTES
    if (!isNext || context.currentTime - audioEndTime > MOST_LATE_S) throw failure('INVALID_FRAME')
    hand(pcm)
    taken = sequence
    processor.port.postMessage({ type: 'ack', sequence })
  }
  processor.port.onmessage = endTalkOnError(talk, ({ data }) => talk.isOver || take(data))
  talk.run(() => {
    for (const track of tracks) listen(track, 'ended', () => talk.end(failure('ENDED')))
    listen(processor, 'processorerror', () => talk.end(failure('PROCESSOR_FAILED')))
  })
  // It is silent, but only what leads to the loudspeaker runs.
  microphone.connect(processor).connect(context.destination)
  return microphone
}

import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, object } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'

const RATE = 24_000
/** An answer arrives faster than it is heard: what lies further ahead waits. */
const MOST_AHEAD_S = 30
/** None goes on for ever. */
const MOST_PARTS = 4096
const LEAD_S = 0.02

const id = v.pipe(v.string(), v.regex(/^[\w-]{1,128}$/))
const Created = defineContract(
  'ASSISTANT_VOICE_OUTPUT_INVALID_RESPONSE',
  object({ response: object({ id }) }),
)
const Sound = defineContract(
  'ASSISTANT_VOICE_OUTPUT_INVALID_AUDIO',
  object({
    item_id: id,
    content_index: v.pipe(v.number(), v.integer(), v.minValue(0), v.maxValue(32)),
    /** 3 s at most. */
    delta: v.pipe(v.string(), v.maxLength(192_000), v.base64(), v.transform(readSamples), v.minLength(1)),
  }),
)
const failure = (cause: string) => codedError(`ASSISTANT_VOICE_OUTPUT_${cause}`)

/** Of 16 bits each; none where half a sample is missing. */
function readSamples(base64: string) {
  const bytes = Uint8Array.from(atob(base64), letter => letter.charCodeAt(0))
  return bytes.length % 2 ? new Int16Array() : new Int16Array(bytes.buffer)
}

interface Answer {
  id: string
  /** Nothing more of it will come. */
  isComplete: boolean
  /** What of the talk it is heard as. */
  item?: { item_id: string; content_index: number }
  parts: { start: number; duration: number }[]
  end: number
  waiting: Int16Array[]
}

interface Surroundings {
  context: BaseAudioContext & Partial<AudioContext>
  /** The way to the loudspeaker. */
  speaker: AudioNode
  /** Tells the other end what was cut. */
  send: (event: object) => void
}

/** Plays what is answered, part after part, until somebody interrupts it. */
export function createVoiceOutput({ context, speaker, send }: Surroundings) {
  let answer: Answer | null = null
  let cutId: string | null = null
  const playing = new Set<AudioBufferSourceNode>()

  /** The moment of the sound that is at the listener's ear now. */
  function heardUntil() {
    const { currentTime, baseLatency = 0, outputLatency = 0 } = context
    const { contextTime = NaN } = context.getOutputTimestamp?.() ?? {}
    if (contextTime >= 0 && contextTime <= currentTime) return contextTime
    return Math.max(0, currentTime - baseLatency - outputLatency)
  }

  function begin(event: object) {
    const { id } = Created.read(event).response
    if (id === answer?.id || id === cutId) return
    if (answer && (!answer.isComplete || answer.end > heardUntil())) throw failure('OVERLAP')
    answer = { id, isComplete: false, parts: [], end: 0, waiting: [] }
  }

  function take(answer: Answer, event: object) {
    const { delta: samples, ...item } = Sound.read(event)
    answer.item ??= item
    if (answer.item.item_id !== item.item_id || answer.item.content_index !== item.content_index) {
      throw failure('MULTIPLE_ITEMS')
    }
    if (answer.parts.length + answer.waiting.length === MOST_PARTS) throw failure('QUEUE_LIMIT')
    answer.waiting.push(samples)
    playOn(answer)
  }

  function playOn(answer: Answer) {
    while (answer.waiting.length && answer.end - heardUntil() < MOST_AHEAD_S) {
      play(answer, answer.waiting.shift()!)
    }
  }

  function play(answer: Answer, samples: Int16Array) {
    const duration = samples.length / RATE
    const start = Math.max(context.currentTime + LEAD_S, answer.end)
    answer.parts.push({ start, duration })
    answer.end = start + duration

    const buffer = context.createBuffer(1, samples.length, RATE)
    buffer.copyToChannel(
      Float32Array.from(samples, sample => sample / 32768),
      0,
    )
    const source = context.createBufferSource()
    source.buffer = buffer
    source.connect(speaker)
    source.onended = () => {
      playing.delete(source)
      playOn(answer)
    }
    source.start(start)
    playing.add(source)
  }

  /** Silent at once. The other end is told how much was heard, so that it knows what it has said. False without an answer. */
  function interrupt({ cancelResponse = true } = {}): boolean {
    if (!answer) return false
    const { id, isComplete, item, parts } = answer
    answer.waiting = []
    const now = heardUntil()
    const heard = sum(parts.map(({ start, duration }) => Math.min(Math.max(now - start, 0), duration)))
    cutId = id
    answer = null
    for (const source of playing) source.stop()
    playing.clear()
    if (cancelResponse && !isComplete) send({ type: 'response.cancel', response_id: id })
    if (item && heard < sum(parts.map(({ duration }) => duration))) {
      send({ type: 'conversation.item.truncate', ...item, audio_end_ms: Math.floor(heard * 1000) })
    }
    return true
  }

  return {
    interrupt,
    /** Takes an event of the other end; those that mean nothing here are left alone. */
    handleEvent(event: Record<string, unknown>) {
      const isOfAnswer = (id: unknown) => answer !== null && id === answer.id
      switch (event.type) {
        case 'input_audio_buffer.speech_started':
          // The other end stops by itself.
          interrupt({ cancelResponse: false })
          break
        case 'response.created':
          begin(event)
          break
        case 'response.output_audio.delta':
          if (isOfAnswer(event.response_id) && !answer!.isComplete) take(answer!, event)
          break
        case 'response.done':
          // Such as by the limit of the day. Nothing else would say so.
          if (asRecord(event.response).status === 'failed') throw failure('FAILED')
          if (isOfAnswer(asRecord(event.response).id)) answer!.isComplete = true
      }
    },
  }
}

const sum = (durations: number[]) => durations.reduce((total, duration) => total + duration, 0)

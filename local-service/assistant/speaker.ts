import { randomUUID } from 'node:crypto'

const rate = 24_000
const loud = 500
const framesOfSpeech = 5
const framesOfSilence = 25
const everyMs = 50
/** 200 ms of 16 bits each. */
const partBytes = (rate / 5) * 2

/** Four notes of a second, each fading. */
const tune = Buffer.from(
  Int16Array.from({ length: 4 * rate }, (_, sample) => {
    const frequency = [523, 659, 784, 1047][Math.floor(sample / rate)]!
    const time = (sample % rate) / rate
    return 12_000 * Math.exp(-3 * time) * Math.sin(2 * Math.PI * frequency * time)
  }).buffer,
)

/** Answers whoever has spoken and is silent, with a tune in place of words. It is complete long before it is heard. */
export function createSpeaker(tell: (event: object) => void) {
  let isListening = false
  /** As loud, or as quiet, as the state must be to change. */
  let frames = 0
  let answer: { id: string; timer: NodeJS.Timeout } | undefined

  function end() {
    clearInterval(answer?.timer)
    answer = undefined
  }

  function endAnswer() {
    if (!answer) return
    const { id } = answer
    end()
    tell({ type: 'response.done', response: { id } })
  }

  function beginAnswer() {
    const id = `response_${randomUUID()}`
    const item_id = `item_${randomUUID()}`
    let sent = 0
    const timer = setInterval(() => {
      const delta = tune.subarray(sent, (sent += partBytes)).toString('base64')
      tell({ type: 'response.output_audio.delta', response_id: id, item_id, content_index: 0, delta })
      if (sent >= tune.length) endAnswer()
    }, everyMs)
    answer = { id, timer }
    tell({ type: 'response.created', response: { id } })
  }

  return {
    hear(frame: Buffer) {
      const isLoud = loudness(frame) > loud
      frames = isLoud === isListening ? 0 : frames + 1
      if (!isListening && frames === framesOfSpeech) {
        isListening = true
        tell({ type: 'input_audio_buffer.speech_started' })
        endAnswer()
      } else if (isListening && frames === framesOfSilence) {
        isListening = false
        beginAnswer()
      } else return
      frames = 0
    },
    endAnswer,
    /** Nobody listens any more. */
    end,
  }
}

/** Root mean square. */
function loudness(frame: Buffer) {
  const samples = Array.from({ length: frame.length / 2 }, (_, at) => frame.readInt16LE(2 * at))
  return Math.sqrt(samples.reduce((sum, sample) => sum + sample ** 2, 0) / samples.length)
}

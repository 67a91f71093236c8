/* Runs where the browser makes sound, beside the page, and reaches it as it stands here: no build compiles it. */

/** 20 ms. */
const FRAME_SAMPLES = 480
/** Half a second that the page hasn't taken. */
const MOST_WAITING = 25
const SILENCE = new Float32Array(128)

class CaptureProcessor extends AudioWorkletProcessor {
  frame = new Int16Array(FRAME_SAMPLES)
  filled = 0
  sent = 0
  taken = 0

  constructor() {
    super()
    this.port.onmessage = ({ data }) => (this.taken = data.sequence)
  }

  process([[sound = SILENCE]]) {
    for (let at = 0; at < sound.length; at++) {
      this.frame[this.filled++] = Math.max(-32768, Math.min(32767, Math.round(sound[at] * 32768)))
      if (this.filled === FRAME_SAMPLES) this.send(currentTime + (at + 1) / sampleRate)
    }
    return this.sent - this.taken <= MOST_WAITING
  }

  send(audioEndTime) {
    this.filled = 0
    const pcm = this.frame.slice().buffer
    this.port.postMessage({ type: 'frame', pcm, sequence: ++this.sent, audioEndTime }, [pcm])
    if (this.sent - this.taken > MOST_WAITING) {
      this.port.postMessage({ type: 'error', code: 'ASSISTANT_VOICE_CAPTURE_BACKPRESSURE' })
    }
  }
}

registerProcessor('kivrel-voice-capture', CaptureProcessor)

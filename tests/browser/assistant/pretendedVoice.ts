import type { BrowserContext, Page } from '@playwright/test'

declare global {
  /** The microphone that the page believes in: it hears a tone for as long as it is switched on. */
  var voice: { tracks: MediaStreamTrack[]; speak(aloud: boolean): void; refuse?: boolean }
  /** All that keeps the screen on, or has. */
  var screenLocks: WakeLockSentinel[]
  /** How loud it is at the loudspeaker. */
  var loudness: () => number
}

/** For pages opened from now on. */
export const pretendVoice = (context: BrowserContext) =>
  context.addInitScript(() => {
    const { mediaDevices, wakeLock } = navigator
    // An empty page has none.
    if (!mediaDevices) return

    globalThis.voice = { tracks: [], speak() {} }
    mediaDevices.getUserMedia = async () => {
      if (voice.refuse) throw new DOMException('Permission denied', 'NotAllowedError')
      const context = new AudioContext()
      const mouth = new GainNode(context, { gain: 0 })
      const ear = new MediaStreamAudioDestinationNode(context)
      const tone = new OscillatorNode(context, { frequency: 200 })
      tone.connect(mouth).connect(ear)
      tone.start()
      voice.speak = aloud => (mouth.gain.value = aloud ? 0.5 : 0)
      voice.tracks.push(...ear.stream.getTracks())
      return ear.stream
    }

    globalThis.screenLocks = []
    const request = wakeLock.request.bind(wakeLock)
    wakeLock.request = async type => {
      const lock = await request(type)
      screenLocks.push(lock)
      return lock
    }

    globalThis.loudness = () => 0
    const connect = AudioNode.prototype.connect as (this: AudioNode, ...to: unknown[]) => AudioNode
    AudioNode.prototype.connect = function (this: AudioNode, ...to: unknown[]) {
      if (to[0] instanceof AudioDestinationNode) {
        const meter = new AnalyserNode(this.context)
        const samples = new Float32Array(meter.fftSize)
        connect.call(this, meter)
        const before = loudness
        globalThis.loudness = () => {
          meter.getFloatTimeDomainData(samples)
          return Math.max(before(), ...samples)
        }
      }
      return connect.call(this, ...to)
    } as typeof AudioNode.prototype.connect
  })

export const speak = (page: Page, aloud: boolean) => page.evaluate(aloud => voice.speak(aloud), aloud)

import { logger } from '@/server/logger'

/** Tells how loud it is at the microphone, in percent. */
export function createLoudnessMeter(microphone: MediaStream) {
  try {
    const audio = new AudioContext()
    const analyser = new AnalyserNode(audio, { fftSize: 256, smoothingTimeConstant: 0.5 })
    audio.createMediaStreamSource(microphone).connect(analyser)
    const frequencies = new Uint8Array(analyser.frequencyBinCount / 4)
    return {
      read() {
        analyser.getByteFrequencyData(frequencies)
        return (Math.max(...frequencies) / 255) * 100
      },
      end: () => void audio.close(),
    }
  } catch (error) {
    logger.warn('[Voice] the loudness is unknown:', error)
    return { read: () => 0, end() {} }
  }
}

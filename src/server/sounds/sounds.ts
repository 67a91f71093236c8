/** Notes that sound alike. Times are in seconds. */
interface Phrase {
  wave: OscillatorType
  /** Loudness at its height, reached at the end of the attack; from there a note fades until its end… */
  peak: number
  attack: number
  /** …or stays as loud, and ends as quickly as it has begun. */
  held?: true
  /** How long the oscillator goes on, unheard, after the end of a note. */
  tail: number
  notes: [hertz: number, at: number, duration: number][]
}

// prettier-ignore
export const SOUNDS = {
  notification: [
    { wave: 'sine', peak: 0.25, attack: 0.01, tail: 0.05, notes: [[1047, 0, 0.09], [1319, 0.1, 0.13]] },
  ],
  message: [
    { wave: 'sine', peak: 0.2, attack: 0.008, tail: 0.02, notes: [[880, 0, 0.18]] },
    { wave: 'sine', peak: 0.12, attack: 0.01, tail: 0.03, notes: [[1047, 0.07, 0.18]] },
  ],
  success: [
    { wave: 'sine', peak: 0.3, attack: 0.01, tail: 0, notes: [[523, 0, 0.1], [659, 0.11, 0.1], [784, 0.22, 0.18]] },
  ],
  error: [
    { wave: 'square', peak: 0.3, attack: 0.01, tail: 0, notes: [[260, 0, 0.18], [220, 0.2, 0.22]] },
  ],
} satisfies Record<string, Phrase[]>

/** What is repeated until a call is answered, at either end of it. */
// prettier-ignore
export const RINGS = {
  incoming: { everyMs: 2500, phrases: [
    { wave: 'sine', peak: 0.35, attack: 0.015, tail: 0.05, notes: [
      [523, 0, 0.13], [659, 0.14, 0.13], [784, 0.28, 0.13], [1047, 0.43, 0.17],
      [523, 0.72, 0.13], [659, 0.86, 0.13], [784, 1, 0.13], [1047, 1.15, 0.17],
    ] },
  ] },
  outgoing: { everyMs: 5000, phrases: [
    { wave: 'sine', peak: 0.25, attack: 0.02, held: true, tail: 0, notes: [[425, 0, 1]] },
  ] },
} satisfies Record<string, { everyMs: number; phrases: Phrase[] }>

/** Plays a sound from now on into `output`. */
export function playTones(phrases: Phrase[], volume: number, output: AudioNode) {
  const { context } = output
  for (const { wave, peak, attack, held, tail, notes } of phrases) {
    for (const [hertz, at, duration] of notes) {
      const start = context.currentTime + at
      const end = start + duration

      const loudness = context.createGain()
      loudness.gain.setValueAtTime(0, start)
      loudness.gain.linearRampToValueAtTime(peak * volume, start + attack)
      if (held) {
        loudness.gain.setValueAtTime(peak * volume, end - attack)
        loudness.gain.linearRampToValueAtTime(0, end)
      } else loudness.gain.exponentialRampToValueAtTime(0.001, end)
      loudness.connect(output)

      const oscillator = context.createOscillator()
      oscillator.type = wave
      oscillator.frequency.value = hertz
      oscillator.connect(loudness)
      oscillator.start(start)
      oscillator.stop(end + tail)
    }
  }
}

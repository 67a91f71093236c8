import { listen } from '@/lib/listen'
import { localStore } from '@/lib/safeStorage'
import { withDeadline } from '@/lib/withDeadline'
import { getStoredUser } from '../auth/authStorage'
import { logger } from '../logger'
import {
  captureAudioPermit,
  CRITICAL_SESSION_EVENT,
  isAudioPermitCurrent,
  type AudioPermit,
} from './criticalAudioSession'
import { playTones, RINGS, SOUNDS } from './sounds'

/** What happens often comes twice: as a live event, and as a notification of it. */
const SAME_NEWS_MS = 1000

let enabled = true
let lastPlayed = -Infinity
let volume = 0.7
let ringing: ReturnType<typeof setInterval> | undefined

let audioContext: AudioContext | undefined
/** All sounds go through here, so that they can be cut off, with the notes still to come. */
let output: GainNode | undefined

function getAudioContext(): AudioContext | null {
  try {
    return (audioContext ??= new AudioContext())
  } catch {
    logger.warn('Web Audio API not supported')
    return null
  }
}

/**
 * Chromium stops the page until its process for sounds has started, up to a second in the middle of the first word that
 * somebody types. Asked for the devices beforehand, it starts that process beside the page.
 */
const started = navigator.mediaDevices?.enumerateDevices().catch(() => {})

async function wake() {
  await started
  await getAudioContext()?.resume()
}

/**
 * The way to the loudspeaker, or null. Until somebody has touched the page the browser keeps it closed, and what
 * waited for it would sound all at once at the first touch: nothing waits long.
 */
async function openOutput(): Promise<GainNode | null> {
  try {
    // Just closed, it may still call itself "running".
    if (!output || audioContext?.state !== 'running') await withDeadline(1000, wake)
  } catch {
    return null
  }
  if (!audioContext) return null
  if (!output) {
    output = audioContext.createGain()
    output.connect(audioContext.destination)
  }
  return output
}

function silence() {
  output?.disconnect()
  output = undefined
  audioContext?.suspend().catch(() => {})
}

async function openPermittedOutput(permit: AudioPermit | null): Promise<GainNode | null> {
  if (!permit) return null
  const opened = await openOutput()
  if (isAudioPermitCurrent(permit)) return opened
  silence()
  return null
}

/** The sounds of the application. What can't or may not be heard is left out without an error. */
export const soundService = {
  /** Whether the sound plays: "message", "success" or "error", anything else is a notification. */
  async play(kind = 'notification'): Promise<boolean> {
    if (!enabled || getStoredUser()?.notify_sound === false) return false
    lastPlayed = performance.now()
    const opened = await openPermittedOutput(captureAudioPermit())
    if (opened) playTones(SOUNDS[kind as keyof typeof SOUNDS] ?? SOUNDS.notification, volume, opened)
    return opened !== null
  },
  /** Its event decides by itself whether it is heard: the notification of the same news is silent. */
  leaveToEvent: () => void (lastPlayed = performance.now()),
  /** For a notification that has arrived; silent when its event has just been heard. */
  playNotification: async () => performance.now() - lastPlayed > SAME_NEWS_MS && soundService.play(),
  playMessage: () => soundService.play('message'),
  playSuccess: () => soundService.play('success'),
  playError: () => soundService.play('error'),

  /** A call rings although it is what silences everything else. */
  playRingtone(kind: keyof typeof RINGS = 'incoming') {
    if (ringing) return
    const { everyMs, phrases } = RINGS[kind]
    async function ring() {
      const opened = await openOutput()
      if (opened && ringing === loop) playTones(phrases, 1, opened)
    }
    const loop = (ringing = setInterval(ring, everyMs))
    void ring()
  },
  /** At once, in the middle of a note. */
  stopRingtone() {
    if (!ringing) return
    clearInterval(ringing)
    ringing = undefined
    silence()
  },

  setEnabled(wanted: boolean) {
    enabled = wanted
    localStore.write('soundEnabled', String(enabled))
  },
  setVolume(wanted: number) {
    volume = Math.min(1, Math.max(0, wanted))
    localStore.write('soundVolume', String(volume))
  },
}

listen(window, CRITICAL_SESSION_EVENT, ({ detail }) => {
  if (detail.active) silence()
})

for (const touch of ['click', 'touchstart', 'keydown'] as const) {
  listen(window, touch, () => void openPermittedOutput(captureAudioPermit()), { once: true, passive: true })
}

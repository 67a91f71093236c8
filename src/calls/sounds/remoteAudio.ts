import { watchEffect } from 'vue'
import { pause } from '@/lib/pause'
import { singleFlight } from '@/lib/singleFlight'
import { withDeadline } from '@/lib/withDeadline'
import { logger } from '@/server/logger'
import type { Call } from '../call'

export interface RemoteAudioPlaybackState {
  readonly status: 'idle' | 'attaching' | 'retrying' | 'playing' | 'fallback-starting' | 'failed'
  readonly method: 'media-element' | 'web-audio' | null
  readonly error: unknown
  readonly attempt: number
  /** Counts what has been played, so that a late answer about it can be told from one about the newest. */
  readonly generation: number
}

interface PlaybackOptions {
  /** Null as long as the screen isn't there yet. */
  getAudioElement: () => HTMLAudioElement | null
  setupRetryDelayMs?: number
  maxSetupAttempts?: number
  playRetryDelaysMs?: readonly number[]
  onError?: (failure: unknown) => void
  onStateChange?: (state: RemoteAudioPlaybackState) => void
}

const RESUME_MS = 1000
const NEXT_TRY_MS = 1000

const messageOf = (failure: unknown) => (failure as Error | undefined)?.message || failure

/** Plays the other's voice, in an audio element or, where the browser refuses that again and again, without one. */
export function createRemoteAudioPlayback({
  getAudioElement,
  setupRetryDelayMs = 100,
  maxSetupAttempts = 10,
  playRetryDelaysMs = [200, 400, 600, 800, 1000, 1200, 1400, 1600, 1800],
  onError,
  onStateChange,
}: PlaybackOptions) {
  let generation = 0
  let current: MediaStream | null = null
  let element: HTMLAudioElement | null = null
  let isMuted = false
  let playing = new AbortController()
  let state: RemoteAudioPlaybackState

  function publish(
    status: RemoteAudioPlaybackState['status'],
    { method = null, error = null, attempt = 0 }: Partial<RemoteAudioPlaybackState> = {},
  ) {
    state = Object.freeze({ status, method, error: messageOf(error), attempt, generation })
    onStateChange?.(state)
  }

  /** It takes both: Web Audio ignores the element, and Chromium plays a track that was disabled on its arrival. */
  function applyMuted() {
    if (element) element.muted = isMuted
    for (const track of current?.getAudioTracks() ?? []) track.enabled = !isMuted
  }

  async function findElement(signal: AbortSignal) {
    for (let lookup = 1; ; lookup++) {
      const found = getAudioElement()
      if (found) return found
      if (lookup >= maxSetupAttempts) throw new Error('Remote audio element is unavailable')
      await pause(setupRetryDelayMs, signal)
      signal.throwIfAborted()
    }
  }

  /** Phones pause it for a telephone call, and not all let it go on afterwards. */
  function keepPlaying(player: HTMLAudioElement, signal: AbortSignal) {
    const goOn = singleFlight(async () => {
      while (player.paused && !signal.aborted) {
        await pause(NEXT_TRY_MS, signal)
        if (!signal.aborted) await player.play().catch(() => {})
      }
    })
    player.addEventListener('pause', () => void goOn(), { signal })
  }

  async function playInElement(stream: MediaStream, signal: AbortSignal) {
    const player = (element = await findElement(signal))
    const release = () => {
      if (player.srcObject !== stream) return
      player.pause()
      player.srcObject = null
    }
    signal.addEventListener('abort', release)
    applyMuted()
    player.volume = 1
    player.srcObject = stream

    for (let attempt = 1; ; attempt++) {
      try {
        await player.play()
        if (signal.aborted) return
        keepPlaying(player, signal)
        return publish('playing', { method: 'media-element', attempt })
      } catch (error) {
        signal.throwIfAborted()
        const delay = playRetryDelaysMs[attempt - 1]
        if (delay === undefined) {
          release()
          throw error
        }
        publish('retrying', { method: 'media-element', error, attempt })
        await pause(delay, signal)
        signal.throwIfAborted()
      }
    }
  }

  async function playInWebAudio(stream: MediaStream, signal: AbortSignal) {
    const context = new AudioContext()
    signal.addEventListener('abort', () => void context.close())
    // Without an element that holds the stream as well, browsers play silence.
    const holder = new Audio()
    holder.muted = true
    holder.srcObject = stream
    signal.addEventListener('abort', () => (holder.srcObject = null))
    context.createMediaStreamSource(stream).connect(context.destination)

    // The browser may wait for a touch of the page; nobody needs to ask again then.
    const resumed = context.resume().then(() => {
      if (!signal.aborted) publish('playing', { method: 'web-audio' })
    })
    await withDeadline(RESUME_MS, () => resumed)
  }

  async function play(stream: MediaStream, signal: AbortSignal) {
    try {
      return await playInElement(stream, signal)
    } catch (error) {
      if (signal.aborted) return
      onError?.(error)
      publish('fallback-starting', { method: 'web-audio', error })
    }
    try {
      await playInWebAudio(stream, signal)
    } catch (error) {
      if (signal.aborted) return
      onError?.(error)
      publish('failed', { method: 'web-audio', error })
    }
  }

  function activate(stream: MediaStream | null): boolean {
    playing.abort()
    playing = new AbortController()
    generation++
    current = stream
    applyMuted()
    publish(stream ? 'attaching' : 'idle')
    if (stream) void play(stream, playing.signal)
    return stream !== null
  }

  publish('idle')
  return {
    activate,
    restart: () => current !== null && activate(current),
    clear: () => void activate(null),
    /** Whoever has turned the sound off hears nothing, whatever comes. */
    mute(wanted: boolean) {
      isMuted = wanted
      applyMuted()
    },
    get generation() {
      return generation
    },
    get state() {
      return state
    },
  }
}

const playbacks = new WeakMap<Call, ReturnType<typeof createRemoteAudioPlayback>>()

function playbackOf(call: Call) {
  const known = playbacks.get(call)
  if (known) return known
  const { state } = call
  const playback = createRemoteAudioPlayback({
    getAudioElement: () => state.remoteAudio,
    onError: failure => logger.warn('The other’s voice can’t be played:', failure),
    onStateChange: playbackState => (state.remoteAudioPlaybackState = playbackState),
  })
  const follow = () => playback.mute(!state.canChooseOutput && !state.isSpeakerOn)
  call.run(() => watchEffect(follow, { flush: 'sync' }))
  call.whenOver(playback.clear)
  playbacks.set(call, playback)
  return playback
}

/** The other's voice, in place of what was heard of them before. */
export const playRemoteAudio = (call: Call, track: MediaStreamTrack) =>
  playbackOf(call).activate(new MediaStream([track]))

/** Needed after a change of loudspeaker: some players keep to the one they began with. */
export const restartRemoteAudio = (call: Call) => playbacks.get(call)?.restart() ?? false

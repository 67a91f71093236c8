import { computed, onBeforeUnmount, ref, type Ref } from 'vue'
import { logger } from '@/server/logger'
import { isCriticalAudioSessionActive } from '@/server/sounds/criticalAudioSession'
import { takeSound } from './takeSound'

export type MediaPlayback = ReturnType<typeof useMediaPlayback>

/**
 * Plays a voice message or a film. What it shows follows the events of the element alone, whoever has started or
 * stopped it: a button, the next turn, a headset. Give the element `listeners`.
 */
export function useMediaPlayback(
  element: Readonly<Ref<HTMLMediaElement | null>>,
  /** In seconds, as the message tells it. */
  toldDuration: () => number,
) {
  const isPlaying = ref(false)
  const isWaiting = ref(false)
  const hasFailed = ref(false)
  const time = ref(0)
  const ownDuration = ref(0)

  const duration = computed(() => ownDuration.value || toldDuration())
  const progress = computed(() => (duration.value > 0 ? Math.min(1, time.value / duration.value) : 0))

  function play() {
    const medium = element.value
    if (!medium || isCriticalAudioSessionActive()) return
    if (hasFailed.value) {
      // On a bad line it goes on where it broke off.
      const place = time.value
      medium.load()
      medium.currentTime = place
    }
    // A failure also comes as an event. Being stopped meanwhile is none.
    medium.play().catch(() => {})
  }
  const pause = () => element.value?.pause()

  function seek(seconds: number) {
    if (!element.value) return
    time.value = duration.value > 0 ? Math.min(duration.value, Math.max(0, seconds)) : 0
    element.value.currentTime = time.value
  }

  /** Recordings made in slices say Infinity until they were played to their end. */
  function learnDuration({ target }: Event) {
    const { duration } = target as HTMLMediaElement
    if (duration > 0 && duration < Infinity) ownDuration.value = duration
  }
  const goOn = () => (isWaiting.value = false)

  const listeners = {
    loadedmetadata: learnDuration,
    durationchange: learnDuration,
    /** It is loaded anew, or another one. */
    emptied({ target }: Event) {
      const { paused, currentTime } = target as HTMLMediaElement
      isPlaying.value = !paused
      hasFailed.value = false
      time.value = currentTime
    },
    play({ target }: Event) {
      takeSound(target as HTMLMediaElement)
      isPlaying.value = !(target as HTMLMediaElement).paused
    },
    pause() {
      isPlaying.value = isWaiting.value = false
    },
    waiting: () => (isWaiting.value = true),
    canplay: goOn,
    playing: goOn,
    timeupdate: ({ target }: Event) => (time.value = (target as HTMLMediaElement).currentTime),
    ended: () => (time.value = 0),
    error({ target }: Event) {
      const { error, currentSrc } = target as HTMLMediaElement
      hasFailed.value = true
      isPlaying.value = isWaiting.value = false
      logger.warn('A medium of a chat could not be played:', error?.message, currentSrc)
    },
  }

  onBeforeUnmount(() => {
    // An empty address would be reported as a broken one.
    element.value?.removeAttribute('src')
    element.value?.load()
  })

  return {
    isPlaying,
    isWaiting,
    hasFailed,
    time,
    duration,
    progress,
    listeners,
    play,
    pause,
    toggle: () => (isPlaying.value ? pause() : play()),
    seek,
  }
}

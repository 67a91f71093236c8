import { shallowRef, watchEffect, type Ref } from 'vue'
import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import { useLandscapeLock } from './useLandscapeLock'

/** iPhones show nothing but films full screen, in a way of their own. */
type Video = HTMLVideoElement & { webkitEnterFullscreen?(): void }

/** A film that goes on where it stood in the page. */
export type RunningFilm = Pick<HTMLVideoElement, 'currentSrc' | 'currentTime' | 'muted' | 'volume'>

/** Shows a film of the page over the whole screen, turned sideways: the browser does it, or `film` is to be shown. */
export function useFullScreenFilm(video: Readonly<Ref<Video | null>>) {
  const landscape = useLandscapeLock()
  const film = shallowRef<RunningFilm>()

  async function open() {
    const element = video.value
    if (!element) return
    if (isNativeShell()) {
      element.pause()
      const { currentSrc, currentTime, muted, volume } = element
      film.value = { currentSrc, currentTime, muted, volume }
      return landscape.hold()
    }
    try {
      if (element.requestFullscreen) await element.requestFullscreen({ navigationUI: 'hide' })
      else if (element.webkitEnterFullscreen) element.webkitEnterFullscreen()
      else throw new Error('This browser shows nothing full screen')
      // Some browsers want a press on the film itself.
      await element.play().catch(() => {})
    } catch (error) {
      logger.warn('A film could not be shown full screen', error)
    }
  }

  function close(time: number) {
    if (video.value) video.value.currentTime = time
    film.value = undefined
    return landscape.release()
  }

  // However it gets there, and however it is left.
  listen(document, 'fullscreenchange', () => {
    const isFull = video.value && document.fullscreenElement === video.value
    return isFull ? landscape.hold() : landscape.release()
  })
  watchEffect(onCleanup => {
    if (!video.value) return
    const ends = [
      listen(video.value, 'webkitbeginfullscreen', landscape.hold),
      listen(video.value, 'webkitendfullscreen', landscape.release),
    ]
    onCleanup(() => ends.forEach(end => end()))
  })

  return { film, open, close }
}

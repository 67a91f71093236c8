import type { ObjectDirective } from 'vue'
import { listen } from '@/lib/listen'

/** What shows the state of each film anew. */
const surfaces = new WeakMap<HTMLVideoElement, () => void>()

function followVideo(video: HTMLVideoElement) {
  const wantsControls = video.controls
  let hasError = false

  function show(failed = hasError) {
    hasError = failed
    const isReady = video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA && !hasError
    // Some browsers load nothing until somebody presses play.
    const waitsForPlay = video.networkState === HTMLMediaElement.NETWORK_IDLE && !hasError
    video.controls = wantsControls && (isReady || waitsForPlay)
    video.classList.add('kivrel-video-surface')
    video.classList.toggle('kivrel-video-pending', !isReady)
    video.classList.toggle('kivrel-video-error', hasError)
    video.setAttribute('aria-busy', String(!isReady && !hasError))
  }

  for (const name of ['loadstart', 'loadeddata', 'canplay'] as const) listen(video, name, () => show(false))
  listen(video, 'suspend', () => show())
  listen(video, 'error', () => show(true))
  show()
  return show
}

/** Keeps the browser's controls and its broken picture away until a film can be shown. */
export const vBrandedVideo: ObjectDirective<HTMLVideoElement> = {
  mounted: video => void surfaces.set(video, followVideo(video)),
  updated: video => surfaces.get(video)?.(),
}

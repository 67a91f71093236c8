import type { ObjectDirective } from 'vue'
import { listen } from '@/lib/listen'

interface Surface {
  show: () => void
  stop: () => void
}

const surfaces = new WeakMap<HTMLVideoElement, Surface>()

function followVideo(video: HTMLVideoElement): Surface {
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

  const removals = [
    ...(['loadstart', 'loadeddata', 'canplay'] as const).map(name => listen(video, name, () => show(false))),
    listen(video, 'suspend', () => show()),
    listen(video, 'error', () => show(true)),
  ]
  show()
  return { show, stop: () => removals.forEach(remove => remove()) }
}

/** Keeps the browser's controls and its broken picture away until a film can be shown. */
export const brandedVideo: ObjectDirective<HTMLVideoElement> = {
  mounted: video => void surfaces.set(video, followVideo(video)),
  updated: video => surfaces.get(video)?.show(),
  unmounted: video => surfaces.get(video)?.stop(),
}

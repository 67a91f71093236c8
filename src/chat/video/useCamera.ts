import { onScopeDispose, ref, shallowRef } from 'vue'
import { listen } from '@/lib/listen'
import { useLatest } from '@/lib/useLatest'
import { logger } from '@/server/logger'
import { closeStream } from '../voice/recording'

/** Browsers know more of a camera than the types of TypeScript do. */
interface Light {
  torch?: boolean
}

/** The camera with its microphone. Leaving the screen closes it. */
export function useCamera() {
  const stream = shallowRef<MediaStream | null>(null)
  const state = ref<'closed' | 'opening' | 'open' | 'denied'>('closed')
  const side = ref<'environment' | 'user'>('environment')
  /** Null where there is no light. */
  const light = ref<boolean | null>(null)
  const opening = useLatest()

  function close() {
    opening.end()
    if (stream.value) closeStream(stream.value)
    stream.value = null
    light.value = null
    state.value = 'closed'
  }

  async function open() {
    close()
    const run = opening.start()
    if (!run.current) return
    state.value = 'opening'
    try {
      const opened = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: side.value, width: { ideal: 1280 }, height: { ideal: 720 } },
        audio: true,
      })
      if (!run.current) return closeStream(opened)
      const track = opened.getVideoTracks()[0]!
      listen(track, 'ended', () => run.current && refuse('it has gone away'), { signal: run.signal })
      stream.value = opened
      light.value = (track.getCapabilities?.() as Light | undefined)?.torch ? false : null
      state.value = 'open'
    } catch (error) {
      if (run.current) refuse(error)
    }
  }

  function refuse(reason: unknown) {
    logger.warn('The camera can not be used:', reason)
    close()
    state.value = 'denied'
  }

  function turn() {
    side.value = side.value === 'user' ? 'environment' : 'user'
    return open()
  }

  async function switchLight() {
    const lit = stream.value
    const torch = !light.value
    try {
      await lit?.getVideoTracks()[0]!.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] })
      if (lit === stream.value) light.value = torch
    } catch (error) {
      logger.warn('The light of the camera could not be switched:', error)
    }
  }

  onScopeDispose(close)
  return { stream, state, side, light, open, close, turn, switchLight }
}

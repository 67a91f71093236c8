import { onScopeDispose, ref, shallowRef } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { chooseFiles } from '@/phone/chooseFiles'
import { logger } from '@/server/logger'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { findRecordableFormat, recordStream, type FinishedRecording } from '../voice/recording'
import { probeVideoMetadata } from './probeVideoMetadata'
import type { useCamera } from './useCamera'
import t from './videoTexts'

const FORMATS = [
  'video/mp4',
  // Firefox records no sound that isn't named.
  'video/webm;codecs=vp9,opus',
  'video/webm;codecs=vp8,opus',
  'video/webm;codecs=vp9',
  'video/webm;codecs=vp8',
  'video/webm',
  'video/3gpp',
]
const SLICE_MS = 1000
const COUNT_MS = 200

/** The film for a message: from the camera, or one that is there already. */
export function useVideoRecorder(camera: ReturnType<typeof useCamera>, maxDuration: number) {
  const film = shallowRef<(FinishedRecording & { address: string }) | null>(null)
  const seconds = ref(0)
  const phase = ref<'idle' | 'recording' | 'stopping' | 'reading'>('idle')
  const reading = useLatest()
  protectDraft(() => phase.value !== 'idle' || film.value !== null)
  let take: ReturnType<typeof recordStream> | undefined

  function review(recording: FinishedRecording) {
    drop()
    camera.close()
    film.value = { ...recording, address: URL.createObjectURL(recording.blob) }
  }
  function drop() {
    if (film.value) URL.revokeObjectURL(film.value.address)
    film.value = null
  }

  async function record() {
    if (!camera.stream.value) return
    let own: ReturnType<typeof recordStream>
    try {
      own = take = recordStream(camera.stream.value, findRecordableFormat(FORMATS) ?? '', SLICE_MS)
    } catch (error) {
      return void explain(error)
    }
    seconds.value = 0
    phase.value = 'recording'
    // What writes the index is large, and comes while the camera records.
    import('./rewriteVideo').catch(logger.debug)
    const counting = setInterval(() => {
      seconds.value = Math.min(own.seconds(), maxDuration)
      if (seconds.value === maxDuration) stop()
    }, COUNT_MS)
    const recording = await own.finished.catch(explain)
    clearInterval(counting)
    phase.value = 'reading'
    const run = reading.start()
    const blob = recording && (await indexed(recording.blob))
    phase.value = 'idle'
    if (!run.current) return
    if (blob) review({ blob, duration: Math.min(recording.duration, maxDuration) })
    // Stopped before there was a picture: the end of a recording has closed the camera.
    else void camera.open()
  }

  function explain(error: unknown) {
    logger.warn('The camera could not record:', error)
    useToast().error(t('notRecorded'), t('video'))
    return null
  }

  function stop() {
    phase.value = 'stopping'
    take?.stop()
  }

  async function choose() {
    const run = reading.start()
    const [file] = await chooseFiles({ accept: 'video/*' })
    if (!file || !run.current || phase.value !== 'idle') return
    phase.value = 'reading'
    try {
      const { duration } = await probeVideoMetadata(file)
      if (!run.current) return
      if (duration > maxDuration) useToast().error(t('most', { minutes: maxDuration / 60 }), t('tooLong'))
      else review({ blob: file, duration: Math.round(duration) })
    } catch (error) {
      if (!run.current) return
      logger.warn('A chosen film could not be opened:', error)
      useToast().error(t('unreadable'), t('video'))
    } finally {
      phase.value = 'idle'
    }
  }

  function retake() {
    drop()
    void camera.open()
  }

  onScopeDispose(() => {
    take?.cancel()
    drop()
  })
  return { film, seconds, phase, record, stop, choose, retake }
}

/** Who has been offline since before the recording may lack what writes the index. Most players do without. */
async function indexed(film: Blob) {
  try {
    const { indexVideo } = await import('./rewriteVideo')
    return await indexVideo(film)
  } catch (error) {
    logger.warn('A recorded film has got no index:', error)
    return film
  }
}

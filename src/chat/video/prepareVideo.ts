import { minutesAndSeconds } from '@/lib/minutesAndSeconds'
import { pause } from '@/lib/pause'
import type { Run } from '@/lib/useLatest'
import { canReachApi } from '@/server/api/reachability'
import { CHAT_VIDEO_MAX_BYTES, validateChatVideoSize } from '@/server/chatVideoLimit'
import type { QueuedAttachment } from '@/server/device/offlineQueue'
import attachTexts from '../attach/attachTexts'
import { UnfitFileError } from '../attach/fitness'
import { createQueuedAttachment } from '../outbox/createQueuedAttachment'
import { probeVideoMetadata, videoThumbnail } from './probeVideoMetadata'
import { withoutPlace } from './withoutPlace'

export const LONGEST_FILM_S = 300
/** Some devices don't say what they have filmed. */
const FILM_TYPES = /^$|^video\/|mp4|webm|quicktime|x-m4v|3gpp/
const AGAIN_MS = 5000

/** How far a film is that will stand in the composer. */
export interface VideoProgress {
  /** Words that are sent meanwhile take it along. */
  ready?: Promise<QueuedAttachment>
  thumbnail?: string
  /** Only large films are made smaller. */
  percent?: number
  /** It goes on when there is a connection. */
  waits?: boolean
}

/** Whatever its source, a film is checked, gets its first picture, and is made smaller where it must be. */
export async function prepareVideo(
  chosen: Blob,
  /** In seconds; 0 when nobody has counted them. */
  givenDuration: number,
  run: Run,
  show: (progress: VideoProgress) => void,
): Promise<QueuedAttachment> {
  if (!FILM_TYPES.test(chosen.type))
    throw new UnfitFileError(attachTexts('video.types'), attachTexts('unfit.type'))
  assertSize(chosen, attachTexts('unfit.size'), { allowCompression: true })
  show({})
  const given = await withoutPlace(chosen)
  const duration = givenDuration || (await probeVideoMetadata(given)).duration
  if (duration > LONGEST_FILM_S)
    throw new UnfitFileError(
      attachTexts('video.length', { length: minutesAndSeconds(duration) }),
      attachTexts('video.tooLong'),
    )

  const thumbnail = await videoThumbnail(given)
  show({ thumbnail })
  let film = given
  if (given.size > CHAT_VIDEO_MAX_BYTES) {
    show({ thumbnail, percent: 0 })
    const { shrinkVideo } = await loadShrinking(run, () => show({ thumbnail, waits: true }))
    film = await shrinkVideo(given, run.signal, percent => show({ thumbnail, percent }))
    assertSize(film, attachTexts('video.notReady'))
  }
  return createQueuedAttachment('video', film, {
    name: nameOf(given, film),
    mime: film.type || 'video/mp4',
    duration: Math.round(duration),
    thumbnailDataUrl: thumbnail,
  })
}

function assertSize(film: Blob, title: string, options?: { allowCompression: boolean }) {
  const reason = validateChatVideoSize(film, options)
  if (reason) throw new UnfitFileError(reason, title)
}

/** It is large and seldom needed, so it may have to wait for a connection. */
async function loadShrinking({ signal }: Run, onWait: () => void) {
  for (;;) {
    try {
      return await import('./rewriteVideo')
    } catch (error) {
      if (await canReachApi()) throw error
    }
    onWait()
    await pause(AGAIN_MS, signal)
    signal.throwIfAborted()
  }
}

/** As it was chosen, with the ending of what it is now. */
function nameOf(given: Blob, film: Blob) {
  if (given instanceof File && given === film) return given.name
  const name = given instanceof File ? given.name.replace(/\.\w+$/, '') : `video_${Date.now()}`
  return `${name}.${film.type.includes('webm') ? 'webm' : 'mp4'}`
}

import type { AxiosProgressEvent } from 'axios'
import { codedError } from '@/lib/codedError'
import { asRecord } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { apiService } from '@/server/api/apiService'
import type { UploadedMedia } from '@/server/device/chatMessages'
import type { QueuedAttachment } from '@/server/device/offlineQueue'
import { checkChatUploadResult } from './outboxAnswers'

/** A film may take a quarter of an hour on a bad line. Only an upload that has come to a stop is given up. */
const STANDSTILL_MS = 60_000

type Options = NonNullable<Parameters<typeof apiService.uploadChatImage>[1]>

const send = {
  image: (file: File, _: QueuedAttachment, options: Options) => apiService.uploadChatImage(file, options),
  video: (file: File, { thumbnailDataUrl }: QueuedAttachment, options: Options) =>
    apiService.uploadChatVideo(file, thumbnailDataUrl, options),
  document: (file: File, _: QueuedAttachment, options: Options) =>
    apiService.uploadChatDocument(file, options),
  voice: (file: File, { duration }: QueuedAttachment, options: Options) =>
    apiService.uploadVoiceMessage(file, duration, options),
}

/**
 * Brings the medium of a message to the service, which keeps it once however often it comes under this id, and may give it
 * another. Tells now and then how many per cent are there.
 */
export async function uploadOutboxAttachment(
  attachment: QueuedAttachment,
  operationId: string,
  signal: AbortSignal,
  onProgress: (percent: number) => void,
): Promise<{ uploadedMedia: UploadedMedia; operationId: string }> {
  const { kind, blob, name, mime, size } = attachment
  const file = new File([blob], name, { type: mime })
  let told = { percent: 0, at: 0 }
  function tell(percent: number) {
    const at = Date.now()
    if (percent < 100 && percent < told.percent + 10 && at < told.at + 500) return
    told = { percent, at }
    onProgress(percent)
  }

  const reply = await withDeadline(
    STANDSTILL_MS,
    (signal, extend) => {
      const onUploadProgress = ({ loaded, total }: AxiosProgressEvent) => {
        extend()
        if (total) tell(Math.round((100 * loaded) / total))
      }
      return send[kind](file, attachment, { operationId, signal, onUploadProgress, timeout: 0 })
    },
    () => codedError('ETIMEDOUT', 'The upload has come to a stop'),
    signal,
  )

  const url = checkChatUploadResult(reply, kind)
  const { thumbnail_url, duration, upload_operation_id } = asRecord(reply)
  const thumbnail = thumbnail_url ? String(thumbnail_url) : null
  const seconds = Number(duration) || attachment.duration || null
  const uploadedMedia = {
    image: { image_url: url, thumbnail_url: thumbnail },
    video: { video_url: url, video_thumbnail: thumbnail, video_duration: seconds },
    document: { document_url: url, document_name: name, document_size: size, document_mimetype: mime },
    voice: { voice_url: url, voice_duration: seconds },
  }[kind]
  return { uploadedMedia, operationId: String(upload_operation_id || operationId) }
}

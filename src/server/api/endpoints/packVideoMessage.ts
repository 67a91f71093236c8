import { validateChatVideoSize } from '../../chatVideoLimit'
import { logger } from '../../logger'
import { asFile } from '../form'

const EXTENSIONS = { mp4: '.mp4', '3gpp': '.3gp', quicktime: '.mov' }

/** A video and its first picture as the service takes them; one that is too large is refused here. */
export function packVideoMessage(file: Blob | null | undefined, thumbnail: string | null) {
  if (!file) throw new TypeError('Видео не выбрано')
  const tooLarge = validateChatVideoSize(file)
  if (tooLarge)
    throw Object.assign(new RangeError(tooLarge), { code: 'CHAT_VIDEO_TOO_LARGE', retryable: false })

  const extension = Object.entries(EXTENSIONS).find(([type]) => file.type.includes(type))?.[1] ?? '.webm'
  return { video: asFile(file, `video_${Date.now()}${extension}`), thumbnail: pictureOf(thumbnail) }
}

function pictureOf(dataUrl: unknown): File | null {
  if (typeof dataUrl !== 'string' || !dataUrl.startsWith('data:')) return null
  try {
    const [head = '', content = ''] = dataUrl.split(',')
    const bytes = Uint8Array.from(atob(content), letter => letter.charCodeAt(0))
    return new File([bytes], 'thumbnail.jpg', { type: /:(.+?);/.exec(head)?.[1] ?? 'image/jpeg' })
  } catch (error) {
    logger.warn('Failed to convert thumbnail:', error)
    return null
  }
}

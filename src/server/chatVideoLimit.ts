import { defineTexts } from '@/lib/texts'

const t = defineTexts('chatVideo', {
  unknownSize: ['Не удалось определить размер видео', 'The size of the video could not be determined'],
  mostBefore: [
    'Видео слишком большое. Максимальный размер до сжатия: {megabytes} МБ.',
    'The video is too large. The limit before compression is {megabytes} MB.',
  ],
  most: ['Максимальный размер видео для отправки: {megabytes} МБ.', 'Videos can be up to {megabytes} MB.'],
})

const MEGABYTE = 1024 * 1024
export const CHAT_VIDEO_MAX_BYTES = 100 * MEGABYTE
const BEFORE_COMPRESSION_MAX_BYTES = 500 * MEGABYTE

/** What to tell about a video that can't be sent; null when it can. */
export function validateChatVideoSize(
  file: { size?: number } | null | undefined,
  { allowCompression = false } = {},
): string | null {
  const size = file?.size
  if (typeof size !== 'number' || !Number.isFinite(size) || size < 0) return t('unknownSize')
  const limit = allowCompression ? BEFORE_COMPRESSION_MAX_BYTES : CHAT_VIDEO_MAX_BYTES
  if (size <= limit) return null
  return t(allowCompression ? 'mostBefore' : 'most', { megabytes: limit / MEGABYTE })
}

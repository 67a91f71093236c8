const MEGABYTE = 1024 * 1024
export const CHAT_VIDEO_MAX_BYTES = 100 * MEGABYTE
const BEFORE_COMPRESSION_MAX_BYTES = 500 * MEGABYTE

/** What to tell about a video that can't be sent; null when it can. */
export function validateChatVideoSize(
  file: { size?: number } | null | undefined,
  { allowCompression = false } = {},
): string | null {
  const size = file?.size
  if (typeof size !== 'number' || !Number.isFinite(size) || size < 0)
    return 'Не удалось определить размер видео'
  const limit = allowCompression ? BEFORE_COMPRESSION_MAX_BYTES : CHAT_VIDEO_MAX_BYTES
  if (size <= limit) return null
  return allowCompression
    ? `Видео слишком большое. Максимальный размер до сжатия: ${limit / MEGABYTE} МБ.`
    : `Максимальный размер видео для отправки: ${limit / MEGABYTE} МБ.`
}

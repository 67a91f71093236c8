import { expect, it } from 'vitest'
import { CHAT_VIDEO_MAX_BYTES, validateChatVideoSize } from './chatVideoLimit'

it.each([
  [CHAT_VIDEO_MAX_BYTES, false, null],
  [CHAT_VIDEO_MAX_BYTES + 1, false, 'Максимальный размер видео для отправки: 100 МБ.'],
  [CHAT_VIDEO_MAX_BYTES + 1, true, null],
  [5 * CHAT_VIDEO_MAX_BYTES + 1, true, 'Видео слишком большое. Максимальный размер до сжатия: 500 МБ.'],
  [undefined, true, 'Не удалось определить размер видео'],
  [NaN, false, 'Не удалось определить размер видео'],
])('says of a video of %s bytes, compressed before sending: %s: %s', (size, allowCompression, message) => {
  expect(validateChatVideoSize({ size }, { allowCompression })).toBe(message)
})

import { expect, it } from 'vitest'
import { assertFits } from './fitness'

const MEGABYTE = 1024 * 1024

it.each([
  ['image', 'wheel.png', 'image/png', 10 * MEGABYTE, null],
  ['image', 'wheel.png', 'image/png', 10 * MEGABYTE + 1, 'Максимальный размер изображения — 10 МБ'],
  ['image', 'drawing.svg', 'image/svg+xml', 1, 'Поддерживаются JPEG, PNG, WebP, GIF'],
  // Systems name the type of an archive differently, or not at all.
  ['document', 'photos.rar', 'application/vnd.rar', 1, null],
  ['document', 'report.PDF', '', 25 * MEGABYTE, null],
  ['document', 'report.PDF', '', 25 * MEGABYTE + 1, 'Максимальный размер документа — 25 МБ'],
  ['document', 'report.pdf.exe', '', 1, 'Поддерживаются PDF, Word, Excel, TXT, ZIP, RAR'],
] as const)('says of the %s %s (%s) of %i bytes: %s', (kind, name, type, size, reason) => {
  const file = Object.defineProperty(new File([], name, { type }), 'size', { value: size })
  const check = () => assertFits(kind, file)
  if (reason) expect(check).toThrow(reason)
  else expect(check).not.toThrow()
})

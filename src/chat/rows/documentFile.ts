import { defineTexts } from '@/lib/texts'
import { withoutBidiControls } from '@/lib/withoutBidiControls'

const t = defineTexts('documentFile', {
  unknownSize: ['Файл', 'File'],
  bytes: ['{size} Б', '{size} B'],
  kilobytes: ['{size} КБ', '{size} KB'],
  megabytes: ['{size} МБ', '{size} MB'],
})

type DocumentKind = 'pdf' | 'word' | 'sheet' | 'archive' | 'other'

const KINDS: [DocumentKind, RegExp][] = [
  ['pdf', /pdf/],
  ['word', /word|\.docx?$/],
  ['sheet', /excel|spreadsheet|\.xlsx?$/],
  ['archive', /zip|rar/],
]

export function documentKind(mime: unknown, name: unknown): DocumentKind {
  const said = `${mime ?? ''} ${name ?? ''}`.toLowerCase()
  return KINDS.find(([, pattern]) => pattern.test(said))?.[0] ?? 'other'
}

export function formatFileSize(given: unknown): string {
  const size = Number(given)
  if (!Number.isFinite(size) || size <= 0) return t('unknownSize')
  if (size < 1024) return t('bytes', { size })
  const [unit, whole] =
    size < 1024 ** 2 ? (['kilobytes', 1024] as const) : (['megabytes', 1024 ** 2] as const)
  return t(unit, { size: (size / whole).toFixed(1) })
}

/** A name as people see it. Turned around, a program would look like a picture. */
export const shownFileName = (name: unknown): string => withoutBidiControls(String(name ?? ''))

/** A name that can't lead out of the folder it is saved in. */
export const safeFileName = (name: unknown): string =>
  shownFileName(name)
    .replace(/[\u0000-\u001f\u007f]/g, '_')
    .replace(/[\\/:*?"<>|]+/g, '_')
    .replace(/\s+/g, ' ')
    .trim() || 'document'

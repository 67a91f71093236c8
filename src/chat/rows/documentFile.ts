import { defineTexts } from '@/lib/texts'

const t = defineTexts('documentFile', {
  unknownSize: ['Файл', 'File'],
  bytes: ['{size} Б', '{size} B'],
  kilobytes: ['{size} КБ', '{size} KB'],
  megabytes: ['{size} МБ', '{size} MB'],
})

export type DocumentKind = 'pdf' | 'word' | 'sheet' | 'archive' | 'other'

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

/** Characters that turn the reading around make a program look like a picture. */
const TURNS = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g

/** A name as people see it. */
export const shownFileName = (name: unknown): string => String(name ?? '').replace(TURNS, '')

/** A name that can't lead out of the folder it is saved in. */
export const safeFileName = (name: unknown): string =>
  shownFileName(name)
    .replace(/[\u0000-\u001f\u007f]/g, '_')
    .replace(/[\\/:*?"<>|]+/g, '_')
    .replace(/\s+/g, ' ')
    .trim() || 'document'

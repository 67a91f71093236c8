import { findLinks } from './links'

/** A piece of a message's text: as it was typed, or an element around others. */
export type TextPart =
  string | { tag: 'strong' | 'em' | 'code' | 's' | 'a'; parts: TextPart[]; href?: string }

/** Only around whole words: names, phone codes, passwords, sums and sizes of tyres have the same signs within. */
function around(mark: string, sign: string) {
  const word = `\\p{L}\\p{N}@+#${mark}`
  return new RegExp(`(^|[^${word}])${mark}(?!\\s)(${sign}*?[^\\s${mark}])${mark}(?![${word}])`, 'gu')
}

/** What people put around words, in the order in which it counts. */
const MARKS = [
  [around('\\*\\*', '[^\\n]'), 'strong'],
  [around('\\*', '[^*\\n]'), 'strong'],
  [around('_', '[^_\\n]'), 'em'],
  [around('`', '[^`\\n]'), 'code'],
  [around('~', '[^~\\n]'), 's'],
] as const

/**
 * While marks are looked for, each element that was found already stands in the text as one character of those that
 * mean nothing: so a mark can go around another, and none takes effect within an address.
 */
const STAND_INS = 0xf0000
const STAND_IN = /([\u{f0000}-\u{ffffd}])/u
const TYPED_STAND_INS = /[\u{f0000}-\u{ffffd}]/gu

/** The elements of a message's text. Addresses are links; marks count only between two people. */
export function messageParts(text: string, withMarks: boolean): TextPart[] {
  const found: Exclude<TextPart, string>[] = []
  const standIn = (element: (typeof found)[number]) =>
    String.fromCodePoint(STAND_INS + found.push(element) - 1)
  const parts = (marked: string): TextPart[] =>
    marked
      .split(STAND_IN)
      .filter(Boolean)
      .map(part => found[part.codePointAt(0)! - STAND_INS] ?? part)

  let marked = ''
  let end = 0
  const typed = text.replace(TYPED_STAND_INS, '')
  for (const link of findLinks(typed)) {
    const { url } = link
    // One in capital letters only has its card below.
    const isPressable = url.startsWith('http')
    marked +=
      typed.slice(end, link.start) + (isPressable ? standIn({ tag: 'a', parts: [url], href: url }) : url)
    end = link.end
  }
  marked += typed.slice(end)
  if (!withMarks) return parts(marked)
  return parts(
    MARKS.reduce(
      (rest, [mark, tag]) =>
        rest.replace(
          mark,
          (_, before: string, inner: string) => before + standIn({ tag, parts: parts(inner) }),
        ),
      marked,
    ),
  )
}

/* An answer is text with a few light forms. Whatever else looks like markup stays as it was typed. */

/** A run of text; `italic` stands only where it is true. */
export type AnswerSegment = { text: string; bold: boolean; italic?: true }

export type AnswerBlock =
  | { type: 'heading'; segments: AnswerSegment[] }
  | { type: 'paragraph'; lines: AnswerSegment[][] }
  | { type: 'bullets' | 'numbers'; start: number; items: AnswerSegment[][] }

const textOf = (value: unknown) => (typeof value === 'string' ? value : '')

/** Emphasis stands between words, so that "2*3*4" stays a sum. */
const isPartOfWord = (sign = '') => /[\p{L}\p{Nd}_*]/u.test(sign)
/** The signs next to a run. A pattern that ends with "$" misses those of two halves in some browsers. */
const signsAround = (text: string, start: number, end: number) => [
  [...text.slice(Math.max(0, start - 2), start)].pop(),
  [...text.slice(end, end + 2)][0],
]

/** The **bold** and *italic* runs of one line, and the text between them. */
export function parseAnswerSegments(line: unknown): AnswerSegment[] {
  const text = textOf(line)
  // No form reaches past the next asterisk, so that a long line takes no longer than its length.
  const forms = /\*\*([^*\r\n]+)\*\*|\*([^*\s](?:[^*\r\n]*[^*\s])?)\*/g
  const segments: AnswerSegment[] = []
  let done = 0
  for (let found = forms.exec(text); found; found = forms.exec(text)) {
    const [{ length }, bold, italic] = found
    const { index } = found
    const end = index + length
    if (bold === undefined && signsAround(text, index, end).some(isPartOfWord)) {
      forms.lastIndex = index + 1
      continue
    }
    if (index > done) segments.push({ text: text.slice(done, index), bold: false })
    segments.push(
      bold === undefined ? { text: italic!, bold: false, italic: true } : { text: bold, bold: true },
    )
    done = end
  }
  if (done < text.length || !segments.length) segments.push({ text: text.slice(done), bold: false })
  return segments
}

const CODE_FENCE_OR_RULE = /^[ \t]*(```\w*|-{3,})[ \t]*$\n?/gm
/** "> 100" is a number. */
const HEADING_OR_QUOTE = /^[ \t]*(#{1,6}|>(?!\s*\d))[ \t]+/gm
const BULLET = /^([ \t]*)\*[ \t]+/gm
const ITALIC = /(^|[^\p{L}\p{Nd}_*])(\*|\*{3})([^*\s]([^*\n]*[^*\s])?)\2(?![\p{L}\p{Nd}_*])/gmu
const BOLD = /(^|[^*])\*\*([^*\n]+)\*\*(?!\*)/gm
/** An answer may break off in the middle of it. */
const OPEN_BOLD = /(^|\s)\*\*([^\s*][^*]*)$/

/** The same text for places that show no forms, such as a request. Asterisks that people mean stay: "5*5", "А***АА". */
export const withoutMarks = (answer: string) =>
  answer
    .replace(/\r\n?/g, '\n')
    .replace(CODE_FENCE_OR_RULE, '')
    .replace(HEADING_OR_QUOTE, '')
    .replace(BULLET, '$1- ')
    .replace(ITALIC, '$1$3')
    .replace(BOLD, '$1$2')
    .replace(OPEN_BOLD, '$1$2')
    .trim()

/** The headings, lists and paragraphs of an answer. Lines of one kind belong together until an empty one. */
export function parseAssistantAnswer(answer: unknown): AnswerBlock[] {
  const blocks: AnswerBlock[] = []
  let last: AnswerBlock | undefined
  const add = (block: AnswerBlock) => blocks.push((last = block))

  for (const line of textOf(answer)
    .split(/\r\n?|\n/)
    .map(line => line.trim())) {
    const [, mark, number, words] = /^(#{1,6}|[-*•]|(\d{1,3})[.)])\s+(.+)$/s.exec(line) ?? []
    const segments = parseAnswerSegments(words ?? line)
    if (!line) last = undefined
    else if (mark?.startsWith('#')) add({ type: 'heading', segments })
    else if (mark) {
      const type = number ? 'numbers' : 'bullets'
      if (last?.type === type) last.items.push(segments)
      else add({ type, start: Number(number ?? 1), items: [segments] })
    } else if (last?.type === 'paragraph') last.lines.push(segments)
    else add({ type: 'paragraph', lines: [segments] })
  }
  return blocks
}

const LONGEST_PIECE = 3000

/** An answer as it is said: without signs that only the eye needs. Whatever it holds takes no longer than its length. */
export const prepareSpeechText = (answer: string): string =>
  answer
    .replace(/```[^]*?```/g, ' ')
    .replace(/[*_`#>|]/g, ' ')
    .replace(/^[ \t]*[-•]\s+/gm, '')
    .replace(/^[ \t]*\d+\.\s+/gm, '')
    .replace(/\[([^[\]]*)\]\([^()]*\)/g, '$1')
    .replace(/\s+/g, ' ')
    .trim()

/** Pieces that a speech engine takes, cut after a sentence, else after a word. */
export function splitSpeechChunks(text: string): string[] {
  const pieces: string[] = []
  let rest = text
  while (rest.length > LONGEST_PIECE) {
    const length = cutIn(rest)
    pieces.push(rest.slice(0, length))
    rest = rest.slice(length)
  }
  return rest ? [...pieces, rest] : pieces
}

function cutIn(text: string): number {
  const ends = [...text.slice(0, LONGEST_PIECE).matchAll(/[.!?]\s+|[。！？]\s*|\s+/g)]
  const end = ends.filter(([found]) => found.trim()).at(-1) ?? ends.at(-1)
  if (end) return end.index + end[0].length
  const isInsideEmoji = text.codePointAt(LONGEST_PIECE - 1)! > 0xffff
  return isInsideEmoji ? LONGEST_PIECE - 1 : LONGEST_PIECE
}

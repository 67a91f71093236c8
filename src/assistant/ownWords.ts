import type { RequestDraftContext } from './assistantRequestDraftCore'

/*
 * A description holds sentences that a template or the assistant has offered, and what somebody has written themselves.
 * That may say where to look for them, so no other text takes its place.
 */

/** Not without a letter: "1." may also be the number of somebody's house. */
const SENTENCE = /\S.*?\p{L}.*?([.!?](?=\s|$)|$)/gmu

/** All of a description but the sentences that were offered. */
export const ownWords = ({
  description,
  offered = '',
}: Pick<RequestDraftContext, 'description' | 'offered'>) =>
  (offered.match(SENTENCE) ?? [])
    .reduce((words, sentence) => words.replace(sentence, ''), description)
    .replace(/ {2,}/g, ' ')
    .trim()

/** What stands before and after somebody's own words, be they in other capitals. Null where a text leaves them out. */
function aroundOwnWords(text: string, ownWords: string): string[] | null {
  const start = text.toLowerCase().indexOf(ownWords.toLowerCase())
  return start < 0 ? null : [text.slice(0, start), text.slice(start + ownWords.length)]
}

/** A text of the assistant, with somebody's own words below it where it leaves them out. */
export const keepOwnWords = (text: string, ownWords: string) =>
  aroundOwnWords(text, ownWords) ? text : `${text}\n${ownWords}`.trim()

/** The lines that are only the assistant's: where it repeats somebody's own words, these stay theirs. */
export const withoutOwnWords = (text: string, ownWords: string) =>
  (aroundOwnWords(text, ownWords) ?? [text]).filter(part => /\p{L}/u.test(part)).join('\n')

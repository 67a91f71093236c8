const russian = 'абвгдеёжзийклмнопрстуфхцчшщъыьэюя'
const latin = 'a b v g d e e zh z i i k l m n o p r s t u f h c ch sh sh  i  e iu ia'.split(' ')
/** People write the same sound in several ways. */
const sameSounds = [
  [/shch|sch/g, 'sh'],
  [/kh/g, 'h'],
  [/ts/g, 'c'],
  [/[yj]/g, 'i'],
  [/w/g, 'v'],
] as const

/** The words of a text as they sound, whichever alphabet they are written in. */
export function soundsOf(text: string): string[] {
  const letters = text.toLowerCase().replace(/[а-яё]/g, letter => latin[russian.indexOf(letter)]!)
  const plain = sameSounds.reduce((word, [spelling, sound]) => word.replace(spelling, sound), letters)
  return plain.match(/[\p{L}\d]+/gu) ?? []
}

/** What has all the words in its label, perhaps with a mistake; the best matches first. */
export function findByWords<Entry>(entries: Entry[], labelOf: (entry: Entry) => string, words: string) {
  const asked = soundsOf(words)
  return entries
    .map(entry => {
      const label = soundsOf(labelOf(entry))
      const worst = asked.map(typed => Math.min(...label.map(word => difference(typed, word))))
      return { entry, difference: worst.reduce((sum, one) => sum + one, 0) }
    })
    .filter(found => found.difference < Infinity)
    .sort((a, b) => a.difference - b.difference)
    .map(({ entry }) => entry)
}

/** 0 for the beginning of the word, 1 for another part of it, more for mistakes, Infinity for another word. */
function difference(typed: string, word: string) {
  if (word.startsWith(typed)) return 0
  if (word.includes(typed)) return 1
  const allowed = typed.length < 4 ? 0 : typed.length < 8 ? 1 : 2
  const made = mistakes(typed, word)
  return made <= allowed ? 1 + made : Infinity
}

/** How many letters are wrong, missing, too many or swapped, as far as the word has been typed. */
function mistakes(typed: string, word: string) {
  let before: number[] = []
  let row = Array.from({ length: word.length + 1 }, (_, at) => at)
  for (let index = 0; index < typed.length; index++) {
    const next = [index + 1]
    for (let at = 1; at <= word.length; at++) {
      const isSwapped = typed[index] === word[at - 2] && typed[index - 1] === word[at - 1]
      next[at] = Math.min(
        row[at]! + 1,
        next[at - 1]! + 1,
        row[at - 1]! + Number(typed[index] !== word[at - 1]),
        isSwapped ? before[at - 2]! + 1 : Infinity,
      )
    }
    ;[before, row] = [row, next]
  }
  return Math.min(...row)
}

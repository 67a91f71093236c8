import { expect, it } from 'vitest'
import { repairMiddleCaretEdit } from './middleCaret'

/** `|` stands for the caret, or for both ends of what is selected. */
function marked(text: string) {
  const start = text.indexOf('|')
  return { value: text.replaceAll('|', ''), start, end: text.lastIndexOf('|') - (text.split('|').length - 2) }
}

it.each([
  ['a letter', 'аб|вг', 'абвгд|', 'абд|вг'],
  ['an emoji', 'аб|вг', 'абвг😀|', 'аб😀|вг'],
  ['a letter in place of a word', 'а|бв|г', 'абвгд|', 'ад|г'],
  ['a deletion', 'аб|вг', 'абв|', 'а|вг'],
  ['the deletion of an emoji', 'а😀|вг', 'а😀в|', 'а|вг'],
  ['the deletion of what is selected', 'а|бв|г', 'абв|', 'а|г'],
])('brings %s from the end to the caret', (_, before, after, repaired) =>
  expect(repairMiddleCaretEdit(marked(before), marked(after))).toEqual(marked(repaired)),
)

it.each([
  ['typed where the caret stands', 'аб|вг', 'абд|вг'],
  ['typed at the end, where the caret stood', 'абвг|', 'абвгд|'],
  ['of more than one character', 'аб|вг', 'абвгде|'],
  ['with nothing before the caret to delete', '|абвг', 'абв|'],
])('leaves an edit alone that was %s', (_, before, after) =>
  expect(repairMiddleCaretEdit(marked(before), marked(after))).toBeNull(),
)

import { expect, it } from 'vitest'
import { CHAT_REACTIONS, getReactionLabel, hasReacted, toggleReaction } from './reactions'

const liked = (...users: string[]) => ({ emoji: '👍', users, count: users.length })
const fire = { emoji: '🔥', users: ['3'], count: 1 }

it.each([
  ['the first', null, [liked('7')]],
  ['one more of a kind that others have chosen', [liked('1'), fire], [liked('1', '7'), fire]],
  ['one that takes itself back', [liked('1', '7')], [liked('1')]],
  ['the last of its kind, taken back', [liked('7'), fire], [fire]],
  ['one more where not all are named', [{ ...liked('1', '2'), count: 5 }], [liked('1', '2', '7')]],
])('counts %s', (_, before, after) => expect(toggleReaction(before, '👍', '7')).toEqual(after))

it('knows people by their ids, however these are written', () => {
  const reactions = [{ ...liked(), users: [7] as never, count: 1 }]
  expect(hasReacted(reactions, '👍', '7')).toBe(true)
  expect(toggleReaction(reactions, '👍', '7')).toEqual([])
})

it('has a name for each, and one for all others', () => {
  expect(CHAT_REACTIONS).toHaveLength(12)
  expect(['❤️', '🚗', '❤'].map(getReactionLabel)).toEqual(['Сердце', 'В пути', 'Реакция'])
})

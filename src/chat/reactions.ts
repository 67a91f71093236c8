import { defineTexts } from '@/lib/texts'
import type { MessageReaction } from '@/server/device/chatMessages'

const t = defineTexts('chat.reaction', {
  thumbsUp: ['Нравится', 'Like'],
  heart: ['Сердце', 'Heart'],
  laugh: ['Смешно', 'Funny'],
  wow: ['Удивление', 'Wow'],
  sad: ['Грусть', 'Sad'],
  fire: ['Огонь', 'Fire'],
  party: ['Поздравляю', 'Congratulations'],
  thumbsDown: ['Не нравится', 'Dislike'],
  love: ['В восторге', 'Love it'],
  thinking: ['Задумался', 'Thinking'],
  hundred: ['Точно', 'Exactly'],
  onTheWay: ['В пути', 'On the way'],
  generic: ['Реакция', 'Reaction'],
})

const NAMES = {
  '👍': 'thumbsUp',
  '❤️': 'heart',
  '😂': 'laugh',
  '😮': 'wow',
  '😢': 'sad',
  '🔥': 'fire',
  '🎉': 'party',
  '👎': 'thumbsDown',
  '😍': 'love',
  '🤔': 'thinking',
  '💯': 'hundred',
  '🚗': 'onTheWay',
} as const

/** In the order in which they are offered. */
export const CHAT_REACTIONS = Object.keys(NAMES)

const isOffered = (emoji: string): emoji is keyof typeof NAMES => Object.hasOwn(NAMES, emoji)

export const getReactionLabel = (emoji: string) => t(isOffered(emoji) ? NAMES[emoji] : 'generic')

type Reactions = readonly MessageReaction[] | null | undefined

/** Whether a person has reacted to a message so. */
export const hasReacted = (reactions: Reactions, emoji: string, person: string) =>
  Boolean(reactions?.some(one => one.emoji === emoji && one.users?.some(user => String(user) === person)))

/** The reactions once a person has chosen one, or has taken it back. */
export function toggleReaction(reactions: Reactions, emoji: string, person: string): MessageReaction[] {
  const all = reactions ?? []
  const users = (all.find(one => one.emoji === emoji)?.users ?? []).map(String)
  const now = users.includes(person) ? users.filter(user => user !== person) : [...users, person]
  const changed = { emoji, users: now, count: now.length }
  if (all.every(one => one.emoji !== emoji)) return [...all, changed]
  return all.map(one => (one.emoji === emoji ? { ...one, ...changed } : one)).filter(({ count }) => count)
}

import { partnersOf } from '../chat/chat'
import { friendIn, friendshipsOf } from '../friends/friendships'
import type { State, User } from '../state'
import { soundsOf } from '../town/findByWords'
import { landmarks } from '../town/places'

/** What somebody has asked. */
export interface Question {
  state: State
  user: User
  text: string
  locale: 'ru' | 'en'
}

/** Whether a word of the text begins with one of these beginnings. */
export function mentions(text: string, beginnings: string) {
  const known = beginnings.replaceAll(' ', '|')
  return new RegExp(`(?<!\\p{L})(${known})`, 'u').test(text.toLowerCase().replaceAll('ё', 'е'))
}

/** Whether a word of the text is a form of this one, in either alphabet: its last vowels change. */
function mentionsForm(text: string, word: string) {
  const [sound = word] = soundsOf(word)
  const stem = sound.replace(/(?<=..)[aeiou]+$/, '')
  return soundsOf(text).some(spoken => spoken.startsWith(stem))
}

/** The friend or chat partner whom a question names. */
export function personIn({ state, user, text }: Question): User | undefined {
  const friends = friendshipsOf(state, user.id, 'accepted').map(friendship => friendIn(friendship, user.id))
  const known = new Set([...friends, ...partnersOf(state, user.id)])
  return [...known]
    .map(id => state.users.get(id))
    .find(person => person && mentionsForm(text, person.full_name))
}

/** Where somebody wants to go: a landmark, else whatever they say. */
export function destinationIn({ text }: Question): string | undefined {
  const landmark = landmarks.find(({ name }) => mentionsForm(text, name))
  return landmark?.name ?? /(?<!\p{L})(?:до|в|на|к|to)\s+([^?!.]{2,})/iu.exec(text)?.[1]?.trim()
}

/** What somebody wants to tell another person. */
export const messageIn = ({ text }: Question) => /(?:(?<!\p{L})что\s|:)\s*(\S.*)$/isu.exec(text)?.[1]

const screens = [
  ['заявк request', 'my-requests'],
  ['помощ help', 'my-helps'],
  ['отклик response', 'my-responses'],
  ['рейтинг leaderboard rating', 'leaderboard'],
  ['город city', 'city-chats'],
  ['чат chat', 'my-chats'],
  ['сообщени message', 'messages'],
  ['друз friend', 'friends'],
  ['избранн favo', 'favorites'],
  ['уведомлени notification', 'notifications'],
  ['документ legal document', 'legal'],
  ['профил profile', 'profile'],
  ['карт map', 'map'],
  ['главн dashboard home', 'dashboard'],
] as const

export const screenIn = ({ text }: Question) => screens.find(([words]) => mentions(text, words))?.[1]

/*
 * Keeps the posts and subscriptions of a MAX channel in the state and plants demo posts. Posts are
 * added through addMaxMessage, which numbers them from 1.
 */
import { ago, days, hours } from './demo'
import type { State } from './state'

/** A post in the project’s channel at MAX. */
interface MaxMessage {
  id: string
  text: string
  timestamp: number
  views: number
}

export const emptyMaxChannel = () => ({
  /** Oldest first. */
  maxMessages: new Map<string, MaxMessage>(),
  /** Where MAX reports what happens in the channel. */
  maxSubscriptions: [] as { url: string; time: number }[],
})

export function addMaxMessage({ maxMessages }: State, text: string, timestamp = Date.now(), views = 0) {
  // The number comes from the size of the map, so ids stay unique only while no post is removed.
  const id = String(maxMessages.size + 1)
  maxMessages.set(id, { id, text, timestamp, views })
}

export function plantMaxMessages(state: State) {
  const post = (text: string, minutesAgo: number, views: number) =>
    addMaxMessage(state, text, Date.parse(ago(minutesAgo)), views)
  // Posts are planted from the oldest to the newest, because the map keeps the order of insertion.
  post('Kivrel теперь и в MAX: новости дорог и истории взаимопомощи.', 12 * days, 1180)
  post('', 3 * days, 640)
  post(
    'Завтра утром в области гололёд. Выезжайте раньше, держите дистанцию и не тормозите на мостах.',
    9 * hours,
    312,
  )
}

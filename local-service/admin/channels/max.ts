/*
 * Serves the admin’s view of the MAX channel: status, subscription, list of messages and posting.
 * Each handler calls checkConnection first, so a disconnected channel answers 409 before anything
 * else is looked at. The messages live in state.maxMessages, and both the endpoint and
 * plantMaxMessages add them through addMaxMessage.
 */
import * as v from 'valibot'
import { ago, days, hours } from '../../demo'
import { rowsUpTo } from '../../fields'
import { refusedByCode } from '../../refusal'
import type { Service } from '../../service'
import type { State } from '../../state'

/** A post in the project’s channel at MAX. */
interface MaxMessage {
  id: string
  text: string
  timestamp: number
  views: number
}

/**
 * The default is text, as a query parameter would be, and goes through rowsUpTo like one.
 */
const Page = v.object({ count: v.optional(rowsUpTo(100), '10') })
const Message = v.object({ text: v.pipe(v.string(), v.trim()) })

/** The project’s channel at MAX. */
export function adminMax({ admin, state, settings }: Service) {
  const authors = admin('system_settings')

  function checkConnection() {
    if (state.channels.get('max')?.connected) return
    throw refusedByCode(409, 'MAX_NOT_CONFIGURED', 'MAX не настроен на сервере')
  }

  authors('GET', '/admin/max/status', () => {
    checkConnection()
    return { data: { webhookSecretConfigured: true, subscriptions: state.maxSubscriptions } }
  })

  authors('POST', '/admin/max/subscription', () => {
    checkConnection()
    // Replaces the whole list, so subscribing again leaves one entry with a new time.
    state.maxSubscriptions = [{ url: `${settings.origin}/max/events`, time: Date.now() }]
  })

  authors('GET', '/admin/max/messages', Page, ({ input: { count } }) => {
    checkConnection()
    // A Map keeps the order of insertion, so reversing the copy puts the newest first. It must
    // happen before the cut: of four messages, count=2 gives 4 and 3.
    const newest = [...state.maxMessages.values()].reverse().slice(0, count)
    return {
      data: newest.map(({ id, ...message }) => ({
        messageId: id,
        ...message,
        url: `${settings.links.max}/${id}`,
      })),
    }
  })

  authors('POST', '/admin/max/messages', Message, ({ input: { text } }) => {
    checkConnection()
    // The schema has already trimmed the text, so spaces alone arrive here empty, and the limit of
    // 4000 applies to what is stored.
    if (!text || text.length > 4000) {
      throw refusedByCode(400, 'MAX_INPUT_INVALID', 'В сообщении должно быть от 1 до 4000 символов')
    }
    addMaxMessage(state, text)
  })
}

export const emptyMaxChannel = () => ({
  /** Oldest first. */
  maxMessages: new Map<string, MaxMessage>(),
  /** Where MAX reports what happens in the channel. */
  maxSubscriptions: [] as { url: string; time: number }[],
})

export function addMaxMessage({ maxMessages }: State, text: string, timestamp = Date.now(), views = 0) {
  // The fourth message gets “4”. This stays unique only as long as messages are never removed from
  // the map.
  const id = String(maxMessages.size + 1)
  maxMessages.set(id, { id, text, timestamp, views })
}

export function plantMaxMessages(state: State) {
  // Times are given in minutes before now. Call it from oldest to newest, because the list goes by
  // insertion and not by timestamp.
  const post = (text: string, minutesAgo: number, views: number) =>
    addMaxMessage(state, text, Date.parse(ago(minutesAgo)), views)
  post('Kivrel теперь и в MAX: новости дорог и истории взаимопомощи.', 12 * days, 1180)
  post('', 3 * days, 640)
  post(
    'Завтра утром в области гололёд. Выезжайте раньше, держите дистанцию и не тормозите на мостах.',
    9 * hours,
    312,
  )
}

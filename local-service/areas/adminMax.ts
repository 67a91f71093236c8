import * as v from 'valibot'
import { rowsUpTo } from '../fields'
import { addMaxMessage } from '../maxChannel'
import { refusedByCode } from '../refusal'
import type { Service } from '../service'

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
    state.maxSubscriptions = [{ url: `${settings.origin}/max/events`, time: Date.now() }]
  })

  authors('GET', '/admin/max/messages', Page, ({ input: { count } }) => {
    checkConnection()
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
    if (!text || text.length > 4000) {
      throw refusedByCode(400, 'MAX_INPUT_INVALID', 'В сообщении должно быть от 1 до 4000 символов')
    }
    addMaxMessage(state, text)
  })
}

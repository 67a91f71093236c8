import * as v from 'valibot'
import type { DirectChat } from '../../chat/chat'
import { clearChat, deleteChat, deleteMessage } from '../../chat/messages/deleting'
import { findMessage, historyOf, messageRecord } from '../../chat/messages/message'
import { find, notFound } from '../../refusal'
import type { Service } from '../../service'
import { pageFields, pageOf } from './records'

const Page = v.object(pageFields)

/** The chats of requests, as operators read and clean them. What people write each other besides is their own. */
export function adminChats(service: Service) {
  const { admin, state } = service
  const operators = admin('user_management')

  const isOfRequest = (chat: DirectChat) => chat.help_request_id !== null
  function chatOf(id: string | undefined): DirectChat {
    const chat = find(state.chats, id)
    if (!isOfRequest(chat)) throw notFound()
    return chat
  }

  operators('GET', '/admin/chats', Page, ({ input }) => {
    const reported = new Set([...state.reports.values()].map(report => report.help_request_id))
    const all = [...state.chats.values()].filter(isOfRequest).map(chat => {
      const history = historyOf(state, chat)
      return { chat, count: history.length, newest: history.at(-1)?.created_at ?? chat.created_at }
    })
    const { rows, pagination } = pageOf(
      all.sort((one, other) => Date.parse(other.newest) - Date.parse(one.newest)),
      input,
    )
    return {
      chats: rows.map(({ chat: { id, help_request_id }, count }) => ({
        id,
        request_description: state.requests.get(help_request_id!)?.description ?? null,
        messages_count: count,
        has_reports: reported.has(help_request_id),
      })),
      pagination,
    }
  })

  // The first page has the newest, and each begins with its oldest.
  operators('GET', '/admin/chats/:id/messages', Page, ({ params, input }) => {
    const { rows, pagination } = pageOf(historyOf(state, chatOf(params.id)).reverse(), input)
    const messages = rows.reverse().map(message => {
      const record = messageRecord(state, message)
      return { ...record, sender_name: record.sender.full_name }
    })
    return { messages, pagination }
  })

  operators('DELETE', '/admin/messages/:id', ({ params }) => {
    const chat = chatOf(find(state.messages, params.id).chat_id)
    deleteMessage(service, chat, findMessage(state, chat, params.id))
  })
  operators('POST', '/admin/chats/:id/clear', ({ params }) => clearChat(service, chatOf(params.id)))
  operators('DELETE', '/admin/chats/:id', ({ params }) => deleteChat(service, chatOf(params.id)))
}

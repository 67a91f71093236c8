import * as v from 'valibot'
import { latitude, longitude } from '../../fields'
import { invalid, Refusal } from '../../refusal'
import { isOver } from '../../requests/road'
import type { Service } from '../../service'
import type { State } from '../../state'
import { chatKinds, enterChat, kinds, type Chat } from '../chat'
import { Media, messageRecord } from './message'
import { post } from './post'

const accuracy = v.nullish(v.pipe(v.number(), v.minValue(0)))

const Sent = v.object({
  content: v.nullish(v.string(), ''),
  client_msg_id: v.nullish(v.string(), null),
  reply_to_id: v.nullish(v.string(), null),
  message_type: v.optional(v.picklist(['text', 'image', 'video', 'voice', 'document', 'location'])),
  ...Media.entries,
  latitude: v.nullish(latitude),
  longitude: v.nullish(longitude),
  accuracy,
  location_accuracy: accuracy,
})
type Sent = v.InferOutput<typeof Sent>

/** Writing into a chat. */
export function sending(service: Service) {
  const { route, state } = service

  for (const kind of chatKinds) {
    route('POST', `/${kinds[kind].path}/:id/messages`, Sent, ({ user, params, input }) => {
      const chat = enterChat(state, kind, params.id, user)
      // When the reply was lost, the client sends the message again.
      const before = findSent(state, chat, user.id, input.client_msg_id)
      if (before) return { data: messageRecord(state, before) }

      checkOpen(state, chat)
      checkAnswered(state, chat, input.reply_to_id)
      return { data: messageRecord(state, post(service, chat, user, readDraft(input))) }
    })
  }
}

const findSent = (state: State, chat: Chat, userId: string, clientId: string | null) =>
  clientId === null
    ? undefined
    : [...state.messages.values()].find(
        message =>
          message.chat_id === chat.id && message.sender_id === userId && message.client_msg_id === clientId,
      )

/** The chat of a request closes with it. */
export function checkOpen(state: State, chat: Chat) {
  if (chat.kind !== 'direct' || !chat.help_request_id) return
  const request = state.requests.get(chat.help_request_id)
  if (!request || isOver(request)) throw new Refusal(403, 'CHAT_CLOSED', 'Чат закрыт')
}

/** An answered message may be gone by now, but it must have been one of this chat. */
function checkAnswered(state: State, chat: Chat, answeredId: string | null) {
  if (answeredId === null || state.messages.get(answeredId)?.chat_id === chat.id) return
  throw invalid('Проверьте поле reply_to_id')
}

function readDraft({ latitude, longitude, accuracy, location_accuracy, ...draft }: Sent) {
  if (draft.message_type === 'location') {
    if (latitude == null || longitude == null) throw invalid('Проверьте поле latitude')
    const measured = accuracy ?? location_accuracy
    return { ...draft, place: { latitude, longitude, ...(measured != null && { accuracy: measured }) } }
  }
  const { content, image_url, video_url, voice_url, document_url } = draft
  if (content.trim() || image_url || video_url || voice_url || document_url) return draft
  throw invalid('Сообщение пустое', 'MESSAGE_EMPTY')
}

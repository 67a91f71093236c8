/*
 * Copies a message into another chat at most once per user and operation id. A known id is
 * answered from state.forwardings, with the earlier copy or a conflict; a new one goes through the
 * access checks, and post then stores and announces the copy.
 */
import * as v from 'valibot'
import { allow, find, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { chatKinds, enterChat, type Chat } from '../chat'
import { findMessage, Media, messageRecord } from './message'
import { post } from './post'
import { checkOpen } from './sending'

const kind = v.picklist(chatKinds)
const Forwarding = v.object({
  sourceKind: kind,
  sourceChatId: v.string(),
  messageId: v.string(),
  targetKind: kind,
  targetChatId: v.string(),
  operationId: v.string(),
})
type Wish = v.InferOutput<typeof Forwarding>

/** Sending a message on into another chat. */
export function forwarding(service: Service) {
  const { route, state } = service

  route('POST', '/chats/forward', Forwarding, ({ user, input }) => {
    // The user id is part of the key, so two people may pick the same operation id without
    // meeting.
    const key = `${user.id} ${input.operationId}`
    const before = state.forwardings.get(key)
    if (before) {
      // The names come from the input, so the extra forwardedId of the stored entry isn't
      // compared.
      const isSame = (Object.keys(input) as (keyof Wish)[]).every(name => before[name] === input[name])
      if (!isSame) throw conflict()
      return {
        data: { message: messageRecord(state, find(state.messages, before.forwardedId)), created: false },
      }
    }

    const source = enterChat<Chat['kind']>(state, input.sourceKind, input.sourceChatId, user)
    const target = enterChat<Chat['kind']>(state, input.targetKind, input.targetChatId, user)
    const message = findMessage(state, source, input.messageId)
    allow({ who: true, when: message.message_type !== 'system' })
    checkOpen(state, target)

    const author = find(state.users, message.sender_id)
    const { content, message_type, place } = message
    // Parsing with Media keeps just the media fields, so id, reactions and reply_to_id start
    // afresh. The author named is the sender of the source message, even if that one was itself
    // forwarded.
    const copy = post(service, target, user, {
      content,
      message_type,
      ...v.parse(Media, message),
      ...(place && { place }),
      forwardedFrom: { kind: source.kind, author: { id: author.id, fullName: author.full_name } },
    })
    // Recorded only once the copy exists: a refusal further up leaves the operation id free for
    // another try. Nothing is awaited since the lookup, so a second request can't slip in between.
    state.forwardings.set(key, { ...input, forwardedId: copy.id })
    return { data: { message: messageRecord(state, copy), created: true } }
  })
}

const conflict = () =>
  new Refusal(409, 'FORWARD_OPERATION_CONFLICT', 'Эта пересылка уже выполнена с другими параметрами')

import { ref, type Ref } from 'vue'
import { asRecord } from '@/lib/unknown'
import type { HelpRequest } from '@/requests/helpRequest'
import type { Person } from '@/server/person'
import { accepted } from '@/shell/loading/replies'
import t from '../chatTexts'
import { buildChatCacheKey } from '../conversation/chatCacheKey'
import type { Conversation } from '../conversation/conversation'

type OfTheChat = Pick<Conversation, 'id' | 'me' | 'record' | 'learn' | 'blocked'> & {
  partner: Readonly<Ref<Person | null>>
  request: Readonly<Ref<HelpRequest | null>>
}

/** The chat of a request or a direct one, as a conversation among others. */
export const conversationOfTwo = ({ partner, request, ...chat }: OfTheChat): Conversation => ({
  ...chat,
  refusal: ref(null),
  kind: 'direct',
  scope: buildChatCacheKey({ accountId: chat.me, chatKind: 'direct', chatId: chat.id }),
  path: 'chats',
  live: { prefix: 'chat', idField: 'chatId', typing: ['typing', 'stopTyping'] },
  destination: { chatType: 'direct', chatId: chat.id },
  get partner() {
    return partner.value ?? undefined
  },
  get requestId() {
    return request.value?.id
  },
  readPage(reply) {
    const { data, messages, hasMore, nextCursor, chat: record } = accepted(reply)
    const page = [data, messages, reply].find(Array.isArray)
    // No list is no empty one: it would wipe out what the device has kept.
    if (!page) throw new TypeError('CHAT_HISTORY_INVALID')
    return {
      messages: page.map(asRecord),
      hasMore: hasMore !== false && page.length > 0,
      nextCursor: String(nextCursor || asRecord(page[0]).created_at || ''),
      total: null,
      record,
    }
  },
  get sharedPage() {
    return request.value ? `/requests/${request.value.id}` : '/'
  },
  traits: {
    rowId: 'msg-',
    reads: 'each',
    leavesWhenHidden: true,
    asksForMissed: true,
    tellsDelivery: true,
    get quickPhrases() {
      const { helper_id, helper } = request.value ?? {}
      return (helper_id ?? helper?.id) === chat.me ? 'helper' : 'driver'
    },
    sendsDocumentsAtOnce: true,
    marksText: true,
    writesDownVoices: true,
    showsSenders: false,
    returnsRefusedUpload: false,
    confirmsDeletion: false,
    get forwards() {
      return !request.value
    },
    place: {
      text: metres => `📍 Моя геолокация${metres ? ` (±${metres}м)` : ''}`,
      accuracy: 'accuracy',
      isExact: true,
      waits: true,
    },
    relativeTimes: false,
    searchTitle: () => t('searchInChat'),
  },
})

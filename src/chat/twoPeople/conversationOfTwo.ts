import { ref, type Ref } from 'vue'
import { isRecord } from '@/lib/unknown'
import type { HelpRequest } from '@/requests/helpRequest'
import { isDriving, nextStep } from '@/requests/steps/nextStep'
import { mergedFields, readReplyList } from '@/server/api/replies'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { Person } from '@/server/person'
import t from '../chatTexts'
import { buildChatCacheKey } from '../conversation/chatCacheKey'
import type { Conversation } from '../conversation/conversation'

type OfTheChat = Pick<Conversation, 'id' | 'me' | 'record' | 'learn' | 'blocked'> & {
  partner: Readonly<Ref<Person | null>>
  request: Readonly<Ref<HelpRequest | null>>
}

const isHelper = ({ helper_id, helper }: HelpRequest, me: string) => (helper_id ?? helper?.id) === me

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
  get placesLeadTo() {
    const { value } = request
    if (!value || !isHelper(value, chat.me)) return
    // People forget to say that a help is done: nobody waits any more where they were last week.
    return isDriving(value) || nextStep(value) === 'onMyWay' ? value.id : undefined
  },
  readPage(reply) {
    // No list is no empty one: it would wipe out what the device has kept.
    const messages: ChatMessage[] | undefined = readReplyList(reply, 'messages')?.filter(isRecord)
    if (!messages) throw new TypeError('CHAT_HISTORY_INVALID')
    const { hasMore, nextCursor, chat: record } = mergedFields(reply)
    const { created_at, createdAt } = messages[0] ?? {}
    return {
      messages,
      hasMore: hasMore !== false && messages.length > 0,
      nextCursor: String(nextCursor || created_at || createdAt || ''),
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
      return request.value && isHelper(request.value, chat.me) ? 'helper' : 'driver'
    },
    sendsDocumentsAtOnce: true,
    marksText: true,
    recordsBySpace: true,
    writesDownVoices: true,
    showsSenders: false,
    returnsRefusedUpload: false,
    confirms: 'edits',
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

import { computed, inject, provide, ref, shallowRef, type InjectionKey } from 'vue'
import * as v from 'valibot'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { HelpRequest } from '@/requests/helpRequest'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { failureText } from '@/shell/loading/replies'
import t from '../chatTexts'
import { buildChatCacheKey } from '../conversation/chatCacheKey'
import type { Conversation } from '../conversation/conversation'
import { Partner } from './partner'

/**
 * The chat that an address leads to: that of a request, or a direct one. Notifications may name either by the
 * other's address, so the record decides which it is.
 */
export function useOpenChat(address: { requestId?: string; chatId?: string }) {
  const me = String(useAuthStore().user?.id ?? '')
  const conversation = shallowRef<Conversation | null>(null)
  const partner = shallowRef<Partner | null>(null)
  /** The help request that the chat is about, if it is about one. */
  const request = shallowRef<HelpRequest | null>(null)
  const isPinned = ref(false)
  const isMuted = ref(false)
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const errorText = ref('')
  const opening = useLatest()

  /** Takes over what a record of the chat says. */
  function learn(record: unknown) {
    const { participants, otherUser, helpRequest } = asRecord(record)
    const people = v.safeParse(v.array(Partner), otherUser ? [otherUser] : participants)
    partner.value =
      people.output instanceof Array ? (people.output.find(({ id }) => id !== me) ?? partner.value) : null
    const about = v.safeParse(HelpRequest, helpRequest)
    if (about.success) request.value = about.output
  }

  async function fetchRecord(run: { signal: AbortSignal }) {
    void run
    if (address.requestId) {
      try {
        return asRecord(asRecord(await apiService.getChatByRequest(address.requestId)).data)
      } catch (error) {
        if (statusOf(error) !== 404) throw error
      }
    }
    const chatId = address.chatId ?? address.requestId!
    const { chat, otherUser } = asRecord(await apiService.getDirectChat(chatId))
    return { ...asRecord(chat), otherUser }
  }

  async function open() {
    const run = opening.start()
    state.value = 'loading'
    try {
      const record = await fetchRecord(run)
      if (!run.current) return
      learn(record)
      conversation.value = conversationOf(String(record.id))
      state.value = 'ready'
    } catch (error) {
      if (!run.current) return
      errorText.value = failureText(error, t('loadError'))
      state.value = 'error'
    }
  }

  const conversationOf = (id: string): Conversation => ({
    kind: 'direct',
    id,
    me,
    scope: buildChatCacheKey({ accountId: me, chatKind: 'direct', chatId: id }),
    path: 'chats',
    live: { prefix: 'chat', idField: 'chatId', typing: ['typing', 'stopTyping'] },
    destination: { chatType: 'direct', chatId: id },
    readPage(reply) {
      const { data, hasMore, nextCursor, chat } = asRecord(reply)
      return {
        messages: Array.isArray(data) ? data : [],
        hasMore: hasMore !== false,
        nextCursor: nextCursor ? String(nextCursor) : null,
        total: null,
        record: chat,
      }
    },
    learn,
    blocked: computed(() => null),
    traits: {
      rowId: 'msg-',
      reads: 'each',
      leavesWhenHidden: true,
      asksForMissed: true,
      tellsDelivery: true,
      quickPhrases: true,
      sendsDocumentsAtOnce: true,
      showsUnread: true,
      marksText: true,
      showsSenders: false,
      returnsRefusedUpload: false,
      forwards: !request.value,
      place: { text: metres => `📍 Моя геолокация (±${metres}м)`, accuracy: 'accuracy', waits: true },
      relativeTimes: false,
      searchTitle: () => t('searchInChat'),
    },
  })

  const chat = { me, conversation, partner, request, isPinned, isMuted, state, errorText, learn, open }
  provide(KEY, chat)
  return chat
}

export type OpenChat = ReturnType<typeof useOpenChat>
const KEY: InjectionKey<OpenChat> = Symbol('open chat')

/** The chat of two people that a component stands in. */
export const useChatOfTwo = (): OpenChat => inject(KEY)!

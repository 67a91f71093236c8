import { computed, inject, provide, ref, shallowRef, type InjectionKey } from 'vue'
import { useRouter } from 'vue-router'
import { reloadOnFriendshipChange } from '@/friends/friendshipChanges'
import friendsTexts from '@/friends/friendsTexts'
import { asRecord } from '@/lib/unknown'
import { useLatest, type Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { failureText } from '@/shell/errorTexts/failureText'
import { useToast } from '@/shell/toasts/useToast'
import t from '../chatTexts'
import type { Conversation } from '../conversation/conversation'
import { messageCache } from '../conversation/messageCache'
import { chatRequestTexts } from '../request/chatRequestTexts'
import { provideChatRequest } from '../request/provideChatRequest'
import { fetchChatRecord, findKeptChat, keepChat, readMarks, type ChatAddress } from './chatRecord'
import { conversationOfTwo } from './conversationOfTwo'
import { partnerIn, withoutPresence, type Partner } from './partner'
import { usePartnerFriendship } from './usePartnerFriendship'
import { usePartnerPresence } from './usePartnerPresence'

/** The chat that an address leads to. The record decides whether it is that of a request. */
export function provideChatOfTwo(me: string, address: ChatAddress) {
  const router = useRouter()
  const conversation = shallowRef<Conversation | null>(null)
  const partner = shallowRef<Partner | null>(null)
  /** The help request that the chat is about, if it is about one. */
  const about = provideChatRequest(me, partner)
  const { request } = about
  const { visit: partnerVisit, isShut } = usePartnerPresence({ conversation, partner, request })
  const { friendship, addPartner } = usePartnerFriendship(partner)
  const blocked = computed(() => {
    const { value: closed } = about.blocked
    if (!closed) return isShut.value ? { title: t('closed'), text: friendsTexts('shut') } : null
    // Friends have a chat of their own to go on in.
    const isFriend = friendship.value?.state === 'friend'
    if (!closed.isFinal || isFriend || about.needsNewRequest.value) return closed
    return { ...closed, text: `${closed.text} ${chatRequestTexts('closed.befriend')}` }
  })
  const isPinned = ref(false)
  const isMuted = ref(false)
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const errorText = ref('')
  const opening = useLatest()
  const fetched = shallowRef<unknown>()

  /** Takes over what a record of the chat says; what it leaves out stays. */
  function read(record: unknown) {
    const told = asRecord(record)
    const other = partnerIn(told, me)
    const isKnown = other?.id === partner.value?.id
    if (other) partner.value = isKnown ? { ...partner.value, ...other } : other
    about.learn(told.helpRequest)
    const marks = readMarks(told, me)
    isPinned.value = marks.isPinned ?? isPinned.value
    isMuted.value = marks.isMuted ?? isMuted.value
  }

  /** The same from the service: it is kept for the next time without a connection. */
  function learn(record: unknown) {
    read(record)
    const { id = conversation.value?.id, helpRequest, help_request_id, created_at } = asRecord(record)
    function keep() {
      const known = {
        otherUser: partner.value,
        helpRequest: request.value,
        ...(created_at ? { created_at } : {}),
      }
      if (id) keepChat({ id: String(id), ...known, isPinned: isPinned.value, isMuted: isMuted.value })
    }
    if (helpRequest) about.isCertain.value = true
    else if (help_request_id) void about.lookFor(String(help_request_id)).then(keep)
    keep()
  }

  function enter(id: string, messages?: unknown) {
    if (id === address.requestId) {
      // Notices know by the address which chat is in sight.
      const { query } = router.currentRoute.value
      return void router.replace({ name: 'direct-chat', params: { chatId: id }, query })
    }
    if (conversation.value?.id !== id) {
      const opened = conversationOfTwo({
        id,
        me,
        record: fetched,
        learn,
        partner,
        blocked,
        request,
      })
      if (Array.isArray(messages)) messageCache.begin(opened, messages.map(asRecord))
      conversation.value = opened
    }
    state.value = 'ready'
  }

  /** Shows what the device knows of the chat until the service answers, or where it doesn't. */
  async function enterKept(run: Run) {
    const kept = await findKeptChat(address)
    if (!kept || !run.current || conversation.value) return
    read(kept)
    if (partner.value) partner.value = withoutPresence(partner.value)
    enter(String(kept.id))
  }

  async function open() {
    const run = opening.start()
    state.value = 'loading'
    const entering = enterKept(run)
    try {
      const record = await fetchChatRecord(address, run)
      if (!run.current) return
      fetched.value = record
      learn(record)
      enter(String(record.id), record.messages)
      if (Object.values(readMarks(record, me)).includes(undefined)) void askForMarks(run)
    } catch (error) {
      if (statusOf(error) === 404 && run.current) {
        useToast().info(t('gone'))
        return void router.replace('/my-chats')
      }
      await entering
      if (!run.current || isCancellationError(error) || conversation.value) return
      errorText.value = waitsForHelper(error)
        ? t('request.waitingForHelper')
        : failureText(error, t('loadError'))
      state.value = 'error'
    }
  }

  /** The record of a single chat may leave out whether it is pinned or muted; the list of chats tells it. */
  async function askForMarks(run: Run) {
    try {
      const chats = readReplyList(await apiService.getDirectChats())
      const isThis = (chat: unknown) => String(asRecord(chat).id) === conversation.value?.id
      if (run.current) learn(chats?.find(isThis))
    } catch (error) {
      logger.warn('The marks of a chat could not be read:', error)
    }
  }

  /**
   * What couldn't be opened opens by itself when the line is back, when a helper has been chosen, or when nobody blocks
   * the other any more.
   */
  const tryAgain = () => state.value === 'error' && void open()
  reloadOnFriendshipChange(tryAgain)
  useSocketEvents({ response_accepted: tryAgain })

  const chat = {
    conversation,
    partner,
    /** When the partner has last looked into this chat: null is never, undefined isn't known yet. */
    partnerVisit,
    /** Whom one can't write to one can't ask to be a friend either. */
    friendship: computed(() => (isShut.value ? null : friendship.value)),
    addPartner,
    request,
    isPinned,
    isMuted,
    state,
    errorText,
    learn,
    open,
  }
  provide(KEY, chat)
  return chat
}

/** Nobody has been chosen yet with whom the requester could talk. The service says so only in words. */
function waitsForHelper(failure: unknown) {
  const { status, data } = asRecord(asRecord(failure).response)
  const { message, error } = asRecord(data)
  return status === 400 && (message ?? error) === 'Private chat requires an accepted helper'
}

export type ChatOfTwo = ReturnType<typeof provideChatOfTwo>
const KEY: InjectionKey<ChatOfTwo> = Symbol('chat of two')

/** The chat of two people that a component stands in. */
export const useChatOfTwo = (): ChatOfTwo => inject(KEY)!

import { computed, onScopeDispose, watch } from 'vue'
import { useRouter } from 'vue-router'
import { pause } from '@/lib/pause'
import { singleFlight } from '@/lib/singleFlight'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { withDeadline } from '@/lib/withDeadline'
import { useAuthStore } from '@/server/auth/authStore'
import { helpRequestIdOf } from '@/server/live/events'
import { normalizeIncomingChatMessage } from '@/server/live/incomingChatMessage'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { soundService } from '@/server/sounds/soundService'
import { readPushData } from '../back/pushTarget'
import { isTyping } from '../recovery/typing'
import { lazyFeatures } from '../root/lazyFeatures'
import { isNavigating } from '../root/presence'
import { useToast } from '../toasts/useToast'
import { isChatNotificationSurfaceVisible } from './chatNotifications'
import { checkChatMuted } from './checkChatMuted'
import { useInvitationsStore } from './invitationsStore'
import { tellNobodyComes, tellUntilTheyGoOn } from './lastingNotices'
import t from './liveNoticeTexts'
import { noticeBuilders, type LiveEvent, type Notice } from './noticeBuilders'
import {
  closeResponseNotices,
  isResponseOnScreen,
  openAcceptanceDialog,
  openNewResponseDialog,
  responseDialogs,
} from './responseNotices'
import { showLocalNotification } from './showLocalNotification'

const ARRIVAL_NOTICE_MS = 1500
/** The service may tell the same news under two names. */
const SAME_NEWS_MS = 1000
/** To find out whether a helper is free. */
const TO_CHECK_MS = 3000

/** What an event brings comes from outside: it may be nothing at all. */
const hear =
  <Told>(handle: (told: Told) => unknown) =>
  (told: unknown) =>
    void handle((told ?? {}) as Told)

/** Tells people what happens to them, whatever screen they are on. */
export function useRealtimeNotices() {
  const router = useRouter()
  const auth = useAuthStore()
  const invitations = useInvitationsStore()
  const arrival = useLatest()
  const toast = useToast()

  let last = { news: '', at: 0 }
  function tell({ title, body, url, sound, newResponse, acceptance }: Notice) {
    const told = { news: title + body + url, at: performance.now() }
    const isNews = told.news !== last.news || told.at - last.at > SAME_NEWS_MS
    last = told
    if (isNews) {
      void soundService.play(sound)
      void showLocalNotification(title, { body, url })
    }
    if (newResponse && !isResponseOnScreen(router.currentRoute.value, newResponse))
      openNewResponseDialog(newResponse)
    const { requestId } = router.currentRoute.value.params
    // Whoever has just chosen a helper has the request, or already their chat, before them.
    const isOwnChoice = acceptance?.isRequesterView && requestId && requestId === acceptance.requestId
    if (isOwnChoice) closeResponseNotices(acceptance.requestId)
    else if (acceptance) openAcceptanceDialog(acceptance)
  }
  /** Asked once for all calls for help that come together. */
  const checkFree = singleFlight(() => {
    const check = async (signal: AbortSignal) => (await lazyFeatures.freeToHelp()).checkFreeToHelp({ signal })
    // Nobody shall wait in vain, or long, because the helper's line is bad.
    return withDeadline(TO_CHECK_MS, check).catch(() => true)
  })
  /** Of somebody who needs help, and whom they may want to help. */
  async function tellHelper(notice: Notice) {
    if (!auth.user?.is_available_to_help) return
    soundService.leaveToEvent()
    if (auth.user.notify_new_requests !== false && (await checkFree())) tell(notice)
  }

  /** The two have met: from here on they talk in their chat. */
  async function leadToChat(event: unknown) {
    const requestId = helpRequestIdOf(event)
    if (!requestId) return
    const run = arrival.start()
    const isInChat = () => router.currentRoute.value.path.includes(`/chat/${requestId}`)
    // Whoever reads of it there may leave the chat at once.
    const wasInChat = isInChat()
    await pause(ARRIVAL_NOTICE_MS)
    if (!run.current) return
    closeResponseNotices(requestId)
    // A secret that the administration shows only once would be lost.
    if (wasInChat || isInChat() || router.currentRoute.value.meta.requiresAdmin) return
    // So would what somebody writes. Helpers may tell it days later: whoever drives by then has to see the road.
    if (isTyping() || isNavigating.value)
      tellUntilTheyGoOn('success', noticeBuilders['helper:arrived']!(event as LiveEvent).body)
    else await router.push({ name: 'chat', params: { requestId } })
  }

  /** The cancelled requests that the person has waited or driven for, and the service's word why: either comes first. */
  const cancelled = new Set<string>()
  const reasons = new Map<string, [text: string, title: string]>()
  function tellCancelled(requestId: string) {
    const reason = reasons.get(requestId)
    // Whoever has cancelled it themselves gets no reason, and whoever has only offered help nothing but that.
    if (!reason || !cancelled.delete(requestId)) return
    reasons.delete(requestId)
    toast.warning(...reason)
  }
  function hearCancellation(event: unknown) {
    const requestId = helpRequestIdOf(event)
    if (!requestId) return
    closeResponseNotices(requestId)
    cancelled.add(requestId)
    tellCancelled(requestId)
  }
  function hearNotification(event: unknown) {
    const { type, body, data, sender } = asRecord(asRecord(event).notification)
    const requestId = helpRequestIdOf(readPushData(data))
    if (type === 'request_expired' || type === 'helper_noshow') tellNobodyComes(type, requestId)
    if (type !== 'help_request_cancelled' || !requestId) return
    // Whoever drives to one may be awaited by another, too.
    const title = [t('cancelled'), asRecord(sender).full_name].filter(Boolean).join(': ')
    reasons.set(requestId, [String(body || t('cancelledText')), title])
    tellCancelled(requestId)
  }

  async function hearMessage(event: unknown) {
    const { senderId, chatId, requestId, message } = normalizeIncomingChatMessage(event)
    // The system notes, such as a call that both have just ended, call nobody.
    if (message.message_type === 'system') return
    const isOwn = Boolean(senderId) && String(senderId) === auth.user?.id
    const chat = { chat_id: chatId, help_request_id: requestId }
    if (isOwn || isChatNotificationSurfaceVisible(router.currentRoute.value, chat)) return
    soundService.leaveToEvent()
    if (auth.user?.notify_messages === false) return
    if (await checkChatMuted(chatId, requestId ? 'request' : 'direct')) return
    void soundService.playMessage()
    // Before the first touch the browser refuses, and reports it as an error.
    if (navigator.userActivation?.hasBeenActive !== false) navigator.vibrate?.(80)
  }

  /** Read here or on another device, it is no news any more. */
  function hearReading(event: unknown) {
    const { readBy, ...told } = asRecord(event)
    const chatId = told.chatId ?? told.cityChatId ?? told.globalChatId
    if (chatId && String(readBy) === auth.user?.id) lazyFeatures.chatsRead([String(chatId)])
  }

  useSocketEvents({
    'helpRequest:cancelled': hearCancellation,
    'notification:new': hearNotification,
    'chat:newMessage': hearMessage,
    // Groups are always read up to their end, other chats message by message.
    'chat:read': event => asRecord(event).unreadMessageCount === 0 && hearReading(event),
    'city_chat:read': hearReading,
    'global_chat:read': hearReading,
    'helper:arrived': leadToChat,
    'request:shared': hear(invitations.addInvitation),
  })
  const handlers = Object.entries(noticeBuilders).map(([event, buildNotice]) => [
    event,
    hear((told: LiveEvent) => {
      const notice = buildNotice(told)
      return notice.forHelpers ? tellHelper(notice) : tell(notice)
    }),
  ])
  useSocketEvents(Object.fromEntries(handlers))
  // Whoever comes by the notification of the phone has found what the dialog leads to.
  watch(router.currentRoute, route => {
    const { newResponse } = responseDialogs
    if (newResponse.told && isResponseOnScreen(route, newResponse.told)) newResponse.isOpen = false
    if (route.params.requestId) closeResponseNotices(String(route.params.requestId))
  })
  onScopeDispose(auth.onAuthSessionInvalidated(() => closeResponseNotices()))

  return {
    /** From the first response on, its dialogs are needed. */
    hasResponseNotices: computed(() =>
      Boolean(responseDialogs.newResponse.told || responseDialogs.acceptance.told),
    ),
  }
}

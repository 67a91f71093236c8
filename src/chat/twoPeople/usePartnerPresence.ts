import { ref, watch, type Ref } from 'vue'
import { reloadOnFriendshipChange } from '@/friends/friendshipChanges'
import { onPresenceChange } from '@/friends/presence/onPresenceChange'
import { mergePartnerVisit, mergePresenceIntoUser } from '@/friends/presence/userPresenceCore'
import { useLatest } from '@/lib/useLatest'
import type { HelpRequest } from '@/requests/helpRequest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import type { Conversation } from '../conversation/conversation'
import { useIsLooking } from '../room/useIsLooking'
import type { Partner } from './partner'
import { usePartnerBlockStatus } from './usePartnerBlockStatus'

interface OpenChat {
  conversation: Ref<Conversation | null>
  partner: Ref<Partner | null>
  request: Ref<HelpRequest | null>
}

/**
 * Keeps up with whether the partner is here. In a direct chat also tells that the person looks into it, and gives
 * when the partner last did: null is never, undefined until the service has said so. It is shut as long as one of them
 * has blocked the other.
 */
export function usePartnerPresence({ conversation, partner, request }: OpenChat) {
  const { isShut, askIfShut } = usePartnerBlockStatus(conversation, request)
  const visit = ref<string | null>()
  const isLooking = useIsLooking()
  const asking = useLatest()
  let isNoted = false
  let isRefused = false

  function learnVisit(told: unknown) {
    const [chatId, partnerId] = [conversation.value?.id, partner.value?.id]
    const known = visit.value ?? null
    if (chatId && partnerId)
      visit.value = mergePartnerVisit(known, told, { chatId, partnerId }) ?? visit.value
  }

  /** Noted once for each time that the chat is in front; after that only asked. */
  async function lookIn() {
    if (isShut.value) await askIfShut()
    const chatId = conversation.value?.id
    const isDirect = partner.value && !request.value
    if (!chatId || !isDirect || !isLooking.value || isShut.value) return
    const run = asking.start()
    try {
      const call = isNoted ? apiService.getChatVisit : apiService.visitChat
      const { partnerVisit } = accepted(await call(chatId, run))
      if (!run.current) return
      isNoted = true
      isRefused = false
      learnVisit(partnerVisit)
      visit.value ??= null
    } catch (error) {
      if (!run.current || statusOf(error) !== 403) return
      isRefused = true
      await askIfShut()
    }
  }

  watch(
    () => partner.value?.id,
    () => (visit.value = undefined),
    { flush: 'sync' },
  )
  watch(
    [() => conversation.value?.id, () => partner.value?.id, () => Boolean(request.value), isLooking],
    () => {
      isNoted = false
      void lookIn()
    },
  )
  // Who refuses looks into an open chat would do so every few seconds.
  reloadOnFriendshipChange(lookIn, () => isShut.value || !isRefused)
  onPresenceChange(news => {
    if (partner.value) partner.value = mergePresenceIntoUser(partner.value, news)
  })
  useSocketEvents({
    'chat:partnerVisit': learnVisit,
  })
  return { visit, isShut }
}

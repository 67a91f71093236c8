import { computed, nextTick, ref } from 'vue'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import type { Run } from '@/lib/useLatest'
import { locationAccess } from '@/location/locationAccess'
import { LEAST_CONFIDENCE, type LocationFix } from '@/location/locationFix'
import { isGuessedLocation, isServerEligibleSample } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import { isFreshServerLocation } from '@/server/locationUpdate'
import { logger } from '@/server/logger'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import type { Chat, LocationSender } from '../conversation/chat'
import { checkChatMessageResult } from '../outbox/outboxAnswers'
import { toQuotedMessage } from '../outbox/unsentRow'
import t from './attachTexts'

/** Tells the others where this device is. It never waits for a connection: sent later, it would mislead. */
export function createLocationSender({ conversation, composer, messages, view }: Chat): LocationSender {
  const { path, id, me, blocked } = conversation
  const { isExact, waits, text, accuracy: accuracyField } = conversation.traits.place
  const isFound = ref(false)

  /** The message stands in the list, where the person sees it. */
  async function settle(replyTo: ChatMessage | null) {
    if (composer.draft.replyTo === replyTo) composer.draft.replyTo = null
    await nextTick()
    view.scrollToLatest()
  }

  async function share(run: Run) {
    const { replyTo } = composer.draft
    isFound.value = false
    const fix = await smartGeolocation.getCurrentPosition({ patient: true })
    if (!run.current || blocked.value) return
    // Without a new position the last one comes: up to two hours old, and also after a refusal to tell any.
    const mayStandIn = locationAccess.value === 'open' && isFreshServerLocation(fix)
    if (isGuessedLocation(fix) && !mayStandIn) throw new Error('There is no new position')
    if (isExact) assertExact(fix)

    isFound.value = true
    const clientMsgId = generateUuidV4()
    const accuracy = fix.accuracy || null
    const place = {
      content: text(accuracy && Math.round(accuracy)),
      message_type: 'location' as const,
      latitude: fix.lat,
      longitude: fix.lon,
      [accuracyField]: accuracy,
      client_msg_id: clientMsgId,
      reply_to_id: replyTo && String(replyTo.id),
    }
    const tempId = `temp-${clientMsgId}`
    if (!waits) {
      const reply_to = replyTo && toQuotedMessage(replyTo)
      messages.put({ ...place, id: tempId, sender_id: me, reply_to, is_sending: true })
      void settle(replyTo)
    }
    try {
      const reply = await apiService.sendMessage(path, id, place, { retrySafe: true })
      const message = checkChatMessageResult(reply, clientMsgId)
      if (run.current) messages.put({ is_mine: true, ...message })
    } catch (error) {
      const listed = messages.find(clientMsgId)
      // Only the reply was lost when the live room has shown it.
      if (!listed || isPendingLocalMessage(listed)) {
        if (listed) composer.draft.replyTo ??= replyTo
        messages.remove(tempId)
        throw error
      }
    }
    if (waits && run.current) await settle(replyTo)
  }

  const sharing = useSending(share, String, error => {
    logger.warn('The position could not be shared:', error)
    useToast().answer('error', t('location.failed'), t('location.title'))
  })

  return {
    step: computed(() => {
      if (!sharing.isSending.value) return null
      if (!isFound.value) return 'searching'
      return waits ? 'sending' : null
    }),
    async share() {
      if (!blocked.value) await sharing.send()
    },
    stop: sharing.end,
  }
}

function assertExact(fix: LocationFix) {
  if (!((fix.confidence ?? 0) >= LEAST_CONFIDENCE)) throw new Error('There is no precise position')
  if (!isServerEligibleSample(fix)) throw new Error('The position may be forged')
}

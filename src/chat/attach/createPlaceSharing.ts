import { computed, nextTick, ref } from 'vue'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import type { Run } from '@/lib/useLatest'
import { isServerEligibleSample } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import type { Chat, PlaceSharing } from '../conversation/chat'
import { checkChatMessageResult } from '../outbox/outboxAnswers'
import t from './attachTexts'

/** Below it the device has only guessed. */
const LEAST_CONFIDENCE = 20

/** Tells the others where this device is. It never waits for a connection: sent later, it would mislead. */
export function createPlaceSharing({ conversation, composer, messages, view }: Chat): PlaceSharing {
  const { path, id, traits, blocked } = conversation

  const isFound = ref(false)

  async function share(run: Run) {
    const { replyTo } = composer.draft
    isFound.value = false
    const fix = await smartGeolocation.getLocation({ allowCoarseFallback: false })
    if (!run.current || blocked.value) return
    if (!fix || !((fix.confidence ?? 0) >= LEAST_CONFIDENCE)) throw new Error('There is no precise position')
    if (!isServerEligibleSample(fix)) throw new Error('The position may be forged')

    isFound.value = true
    const clientMsgId = generateUuidV4()
    const accuracy = fix.accuracy || null
    try {
      const reply = await apiService.sendMessage(
        path,
        id,
        {
          content: traits.place.text(accuracy && Math.round(accuracy)),
          message_type: 'location',
          latitude: fix.lat,
          longitude: fix.lon,
          [traits.place.accuracy]: accuracy,
          client_msg_id: clientMsgId,
          reply_to_id: replyTo && String(replyTo.id),
        },
        { retrySafe: true },
      )
      const message = checkChatMessageResult(reply, clientMsgId)
      if (run.current) messages.put(message)
    } catch (error) {
      // Only the reply was lost when the live room has shown it.
      if (!messages.find(clientMsgId)) throw error
    }
    if (!run.current) return
    if (composer.draft.replyTo === replyTo) composer.draft.replyTo = null
    await nextTick()
    view.scrollToLatest()
  }

  const sharing = useSending(share, String, error => {
    logger.warn('The position could not be shared:', error)
    useToast().error(t('location.failed'), t('location.title'))
  })

  return {
    step: computed(() => (sharing.isSending.value ? (isFound.value ? 'sending' : 'searching') : null)),
    async share() {
      if (!blocked.value) await sharing.send()
    },
    stop: sharing.end,
  }
}

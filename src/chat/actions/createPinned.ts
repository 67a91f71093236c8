import { computed, ref, shallowRef, watch } from 'vue'
import { asRecord, isRecord } from '@/lib/unknown'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { applyMessageEdit, editedIdOf, type ChatMessage } from '@/server/device/chatMessages'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import type { Chat, PinnedMessage } from '../conversation/chat'
import t from './actionTexts'

/** The message that stands above the conversation. */
export function createPinned({ conversation, messages }: Chat): PinnedMessage {
  const id = ref<string | null>(null)
  /** For a message that isn't in the list. */
  const snapshot = shallowRef<ChatMessage | null>(null)
  const isUpdating = ref(false)
  const isPinned = (message: unknown) => String(message ?? '') === id.value

  /** Whether the record says anything of it. */
  function learn(record: unknown) {
    const state = readPinned(record)
    if (!state) return false
    id.value = state.id
    snapshot.value = isPinned(state.message?.id) ? state.message : null
    return true
  }
  watch(() => conversation.record?.value, learn, { immediate: true })

  function forget(message: unknown) {
    if (isPinned(message)) id.value = snapshot.value = null
  }

  return {
    message: computed(() => (id.value === null ? null : (messages.find(id.value) ?? snapshot.value))),
    isUpdating,
    learn,
    forget,

    async toggle(message) {
      if (isUpdating.value) return
      const wanted = isPinned(message.id) ? null : String(message.id)
      isUpdating.value = true
      try {
        const reply = accepted(await apiService.setPinnedMessage(conversation.path, conversation.id, wanted))
        if (!learn(reply)) throw new Error('The reply does not say which message is pinned')
      } catch (error) {
        logger.warn('A message could not be pinned or unpinned:', error)
      }
      isUpdating.value = false
      // A live event may have told of it where only the answer was lost.
      if (id.value === wanted) useToast().success(t(wanted ? 'pinned' : 'unpinned'))
      else useToast().error(t('pinFailed'))
    },

    hears: {
      pinnedMessage: learn,
      messageDeleted: ({ messageId }) => forget(messageId),
      messageEdited(edit) {
        const known = snapshot.value
        if (known && isPinned(editedIdOf(edit))) snapshot.value = applyMessageEdit(known, edit)
      },
    },
  }
}

/** Which message a reply or event says is pinned; null when it says nothing of it. */
function readPinned(record: unknown) {
  const { chat, data } = asRecord(record)
  const places = [chat, asRecord(data).chat, data, record].filter(isRecord)
  const place = places.find(place => 'pinnedMessageId' in place || 'pinned_message_id' in place)
  if (!place) return null
  const { pinnedMessageId, pinned_message_id, pinnedMessage } = place
  const id = pinnedMessageId === undefined ? pinned_message_id : pinnedMessageId
  return {
    id: String(id ?? '') || null,
    message: isRecord(pinnedMessage) ? (pinnedMessage as ChatMessage) : null,
  }
}

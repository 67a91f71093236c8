import { shallowRef } from 'vue'
import { apiService } from '@/server/api/apiService'
import { mergedFields } from '@/server/api/replies'
import { isPendingLocalMessage, type MessageReaction } from '@/server/device/chatMessages'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import type { Chat, ChatMessageActions, OpenedAction } from '../conversation/chat'
import { hasReacted, toggleReaction } from '../reactions'
import t from './actionTexts'

export function createActions({ conversation, messages, composer }: Chat): ChatMessageActions {
  const { me, path, blocked } = conversation
  const opened = shallowRef<OpenedAction | null>(null)
  /** The messages whose reaction is on its way. */
  const reacting = new Set<string>()

  return {
    opened,
    openMenu: (message, opener, at) => (opened.value = { step: 'menu', message, opener, at }),
    openReactions(message, opener) {
      if (!isPendingLocalMessage(message)) opened.value = { step: 'reactions', message, opener }
    },
    askToDelete: message => (opened.value = { step: 'delete', message }),

    answer(message) {
      if (blocked.value || isPendingLocalMessage(message)) return
      composer.draft.replyTo = message
      composer.focus()
    },

    async react(message, emoji) {
      const id = String(message.id)
      if (isPendingLocalMessage(message) || reacting.has(id)) return
      const current = () => messages.find(id)?.reactions
      const before = current()
      const chosen = toggleReaction(before, emoji, me)
      const isTaken = () => hasReacted(current(), emoji, me) === hasReacted(chosen, emoji, me)
      const show = (reactions: MessageReaction[]) => messages.change(id, { reactions })
      reacting.add(id)
      show(chosen)
      try {
        const { reactions } = mergedFields(await apiService.toggleReaction(path, id, emoji))
        // Live events may know of later ones than the reply, unless they are older than this one.
        if (Array.isArray(reactions) && (current() === chosen || !isTaken())) show(reactions)
      } catch (error) {
        logger.warn('A reaction could not be saved:', error)
        if (current() === chosen) show(before ?? [])
        // A live event may have told that only the answer was lost.
        if (!isTaken()) useToast().error(t('reactionFailed'))
      } finally {
        reacting.delete(id)
      }
    },
  }
}

import { computed, nextTick, onScopeDispose, shallowRef } from 'vue'
import { protectDraft } from '@/shell/recovery/typing'
import type { Chat, ChatComposer, MessageDraft } from '../conversation/chat'
import type { VideoProgress } from '../video/prepareVideo'
import { draftOf } from './drafts'
import { createTypingSignal } from './typingSignal'

export function createComposer(chat: Chat): ChatComposer {
  const { scope, blocked } = chat.conversation
  const draft = draftOf(scope)
  const progress = shallowRef<VideoProgress | null>(null)
  const medium = computed(() => (progress.value ? null : draft.attachment))
  const field = shallowRef<HTMLTextAreaElement | null>(null)
  const typing = createTypingSignal(chat.conversation)
  protectDraft(() => Boolean(draft.attachment ?? draft.replyTo))
  onScopeDispose(() => {
    typing.stop()
    draft.attachment = null
  })

  function hand(sent: MessageDraft) {
    draft.replyTo = null
    typing.stop()
    chat.sending.send(sent)
  }

  return {
    draft,
    progress,
    medium,
    field,
    typing,

    fill(text) {
      draft.text = text
    },

    async focus() {
      await nextTick()
      field.value?.focus()
    },

    send(written = field.value?.value ?? draft.text) {
      const { replyTo } = draft
      const attachment = medium.value
      const text = written.trim()
      if (blocked.value || !(text || attachment)) return
      draft.text = ''
      if (attachment) draft.attachment = null
      hand({ text, replyTo, attachment })
    },

    sendAtOnce(attachment) {
      if (!blocked.value) hand({ text: '', replyTo: draft.replyTo, attachment })
    },
  }
}

import { nextTick, onScopeDispose, shallowReactive, shallowRef } from 'vue'
import type { Chat, Composer, Draft } from '../conversation/chat'
import { createTypingSignal } from './typingSignal'

/** What is being written in each chat, for as long as the page lives. */
const drafts = new Map<string, Draft>()

export function createComposer(chat: Chat): Composer {
  const { scope, blocked } = chat.conversation
  const draft = drafts.get(scope) ?? shallowReactive<Draft>({ text: '', replyTo: null, attachment: null })
  drafts.set(scope, draft)
  const field = shallowRef<HTMLTextAreaElement | null>(null)
  const typing = createTypingSignal(chat.conversation)
  onScopeDispose(() => {
    typing.stop()
    draft.attachment = null
  })

  function hand(sent: Draft) {
    draft.replyTo = null
    typing.stop()
    chat.sending.send(sent)
  }

  return {
    draft,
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
      const { replyTo, attachment } = draft
      const text = written.trim()
      if (blocked.value || !(text || attachment)) return
      Object.assign(draft, { text: '', attachment: null })
      hand({ text, replyTo, attachment })
    },

    sendAtOnce(attachment) {
      if (!blocked.value) hand({ text: '', replyTo: draft.replyTo, attachment })
    },
  }
}

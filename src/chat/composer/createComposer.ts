import { effectScope, nextTick, onScopeDispose, shallowReactive, shallowRef, watch } from 'vue'
import { getMeta, setMeta } from '@/server/device/chatCache'
import type { Chat, Composer, Draft } from '../conversation/chat'
import { createTypingSignal } from './typingSignal'

/** What is being written in each chat, for as long as the page lives. */
const drafts = new Map<string, Draft>()

/** The device keeps the text as well: a phone may drop the page while somebody still looks for the words. */
function begin(scope: string): Draft {
  const draft = shallowReactive<Draft>({ text: '', replyTo: null, attachment: null })
  const key = `draft_${scope}`
  void getMeta(key).then(
    kept => (draft.text ||= String(kept ?? '')),
    () => {},
  )
  effectScope(true).run(() =>
    watch(
      () => draft.text,
      text => void setMeta(key, text).catch(() => {}),
    ),
  )
  return draft
}

export function createComposer(chat: Chat): Composer {
  const { scope, blocked } = chat.conversation
  const draft = drafts.get(scope) ?? begin(scope)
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

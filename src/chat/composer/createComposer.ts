import { effectScope, nextTick, onScopeDispose, shallowReactive, shallowRef, watch } from 'vue'
import { localStore } from '@/lib/safeStorage'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import type { Chat, Composer, Draft } from '../conversation/chat'
import { createTypingSignal } from './typingSignal'

/** What is being written in each chat, for as long as the page lives. */
const drafts = new Map<string, Draft>()

/**
 * The device keeps the text as well: a phone may drop the page while somebody still looks for the words. Not in its
 * database, which loses what was written in the moment before.
 */
function begin(scope: string): Draft {
  const key = `${STORE_PERSISTENCE_PREFIX}draft:${scope}`
  const draft = shallowReactive<Draft>({ text: localStore.read(key) ?? '', replyTo: null, attachment: null })
  const keep = (text: string) => (text ? localStore.write(key, text) : localStore.remove(key))
  effectScope(true).run(() => watch(() => draft.text, keep))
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

import { computed, nextTick, onScopeDispose, shallowRef } from 'vue'
import { withDeadline } from '@/lib/withDeadline'
import { useAuthStore } from '@/server/auth/authStore'
import type { QueuedAttachment } from '@/server/device/offlineQueue'
import { protectDraft } from '@/shell/recovery/typing'
import type { Chat, ChatComposer, SentWords } from '../conversation/chat'
import type { VideoProgress } from '../video/prepareVideo'
import { draftOf, wordsIn } from './drafts'
import { createTypingSignal } from './typingSignal'

/** A slow phone needs half of it for a photo. Words don't wait longer: a large film takes minutes. */
const PATIENCE_MS = 5000

export function createComposer(chat: Chat): ChatComposer {
  const { scope, blocked, me } = chat.conversation
  const draft = draftOf(scope)
  const progress = shallowRef<VideoProgress | null>(null)
  const medium = computed(() => (progress.value ? null : draft.attachment))
  const field = shallowRef<HTMLTextAreaElement | null>(null)
  const typing = createTypingSignal(chat.conversation)
  protectDraft(() => Boolean(draft.attachment ?? draft.replyTo ?? progress.value))
  onScopeDispose(() => {
    typing.stop()
    draft.attachment = null
  })

  /** What is sent goes together, whatever is written or chosen next, and wherever in the application the person is. */
  async function sendWith(ready: Promise<QueuedAttachment>, words: SentWords) {
    draft.waiting = [...draft.waiting, words]
    const attachment = await withDeadline(PATIENCE_MS, async () => {
      const prepared = await ready
      // It stands in the composer only if its words are gone.
      if (draft.waiting.includes(words) && draft.attachment === prepared) draft.attachment = null
      return prepared
    }).catch(() => null)
    if (!draft.waiting.includes(words)) return // they are back in the field, or the account is no longer in the chat
    const isSignedIn = useAuthStore().captureAuthSession().accountId === me
    // Joined as the device has them already: one that a sign-out has emptied gets nothing.
    if (!isSignedIn || blocked.value) return void Object.assign(draft, { text: wordsIn(draft), waiting: [] })
    draft.waiting = draft.waiting.filter(others => others !== words)
    chat.sending.send({ ...words, attachment })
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

    send(phrase) {
      const text = (phrase ?? field.value?.value ?? draft.text).trim()
      const { replyTo } = draft
      const attachment = medium.value
      if (blocked.value || !(text || attachment)) return
      const ready = !phrase && progress.value?.ready
      Object.assign(draft, { text: '', replyTo: null })
      // One that is being replaced would come back if nothing came of the next.
      if (attachment || ready) draft.attachment = null
      typing.stop()
      if (!ready) return chat.sending.send({ text, replyTo, attachment })
      progress.value = {}
      void sendWith(ready, { text, replyTo })
    },

    sendAtOnce(attachment) {
      if (blocked.value) return
      const { replyTo } = draft
      draft.replyTo = null
      typing.stop()
      chat.sending.send({ text: '', replyTo, attachment })
    },
  }
}

import { computed, nextTick, onScopeDispose, shallowRef, watch } from 'vue'
import { useHasLasted } from '@/lib/useHasLasted'
import { protectDraft } from '@/shell/recovery/typing'
import type { Chat, ChatComposer, MessageDraft } from '../conversation/chat'
import type { VideoProgress } from '../video/prepareVideo'
import { draftOf } from './drafts'
import { createTypingSignal } from './typingSignal'

/** A slow phone needs half of it for a photo. Words don't wait longer: a large film takes minutes. */
const PATIENCE_MS = 5000

export function createComposer(chat: Chat): ChatComposer {
  const { scope, blocked } = chat.conversation
  const draft = draftOf(scope)
  const progress = shallowRef<VideoProgress | null>(null)
  const medium = computed(() => (progress.value ? null : draft.attachment))
  const isPreparing = computed(() => progress.value !== null)
  const takesLong = useHasLasted(isPreparing, PATIENCE_MS)
  const isWaiting = shallowRef(false)
  const field = shallowRef<HTMLTextAreaElement | null>(null)
  const typing = createTypingSignal(chat.conversation)
  protectDraft(() => Boolean(draft.attachment ?? draft.replyTo))
  onScopeDispose(() => {
    typing.stop()
    draft.attachment = null
    if (isWaiting.value) deliver()
  })

  // A photo that comes to nothing leaves the words where they are, and one that it was to replace isn't sent either.
  watch([isPreparing, takesLong, () => draft.attachment], (_, [, , before]) => {
    const isTime = isWaiting.value && (isPreparing.value || draft.attachment !== before)
    isWaiting.value = false
    if (isTime) deliver()
  })

  function hand(sent: MessageDraft) {
    draft.replyTo = null
    typing.stop()
    chat.sending.send(sent)
  }

  function deliver(written = field.value?.value ?? draft.text) {
    const { replyTo } = draft
    const attachment = medium.value
    const text = written.trim()
    if (blocked.value || !(text || attachment)) return
    draft.text = ''
    if (attachment) draft.attachment = null
    hand({ text, replyTo, attachment })
  }

  return {
    draft,
    progress,
    medium,
    isWaiting,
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
      if (isPreparing.value && !takesLong.value && !phrase) return void (isWaiting.value = true)
      // A phrase replaces what is half-written, but not words that are sent already.
      if (isWaiting.value) deliver()
      deliver(phrase)
    },

    sendAtOnce(attachment) {
      if (!blocked.value) hand({ text: '', replyTo: draft.replyTo, attachment })
    },
  }
}

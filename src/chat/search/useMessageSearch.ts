import { computed, nextTick, ref, watch, type Ref } from 'vue'
import { pause } from '@/lib/pause'
import { isRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import type { ChatMessage } from '@/server/device/chatMessages'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import { useChat } from '../conversation/chat'
import t from './searchTexts'

/** How long somebody who is typing is left alone, in milliseconds. */
const TYPING_MS = 250

/** Looks for messages of the open chat while somebody types, and brings the chosen one into sight. */
export function useMessageSearch(isOpen: Ref<boolean>) {
  const { conversation, history, view } = useChat()
  const query = ref('')
  const sought = computed(() => query.value.trim())
  const isLongEnough = computed(() => sought.value.length >= 2)

  const found = useLoad<ChatMessage[]>(
    async run => {
      await pause(TYPING_MS, run.signal)
      if (!run.current) return []
      const { path, id } = conversation
      const reply = await apiService.searchMessages(path, id, sought.value, 50, { signal: run.signal })
      return readReplyList(reply, 'messages')?.filter(isRecord) ?? []
    },
    () => t('failed'),
    fallbackTextOnly,
  )
  watch(sought, () => {
    forgetChoice()
    if (isLongEnough.value) void found.load()
  })

  /** The id of the message whose surroundings are on their way. */
  const chosen = ref('')
  const choiceFailed = ref(false)
  const choosing = useLatest()
  function forgetChoice() {
    choosing.end()
    chosen.value = ''
    choiceFailed.value = false
  }

  async function choose({ id }: ChatMessage) {
    const run = choosing.start()
    chosen.value = String(id)
    choiceFailed.value = false
    const isThere = await history.loadAround(String(id))
    if (!run.current) return
    chosen.value = ''
    choiceFailed.value = !isThere
    if (!isThere) return
    isOpen.value = false
    await nextTick()
    await view.reveal(String(id))
  }

  watch(isOpen, () => {
    forgetChoice()
    query.value = ''
  })

  return { query, isLongEnough, found, chosen, choiceFailed, choose }
}

import { ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { unshared } from '@/server/api/requestOptions'
import { failureText } from '@/shell/loading/replies'
import t from '../chatTexts'
import type { Chat, History } from '../conversation/chat'
import { keptMessages } from '../conversation/keptMessages'

const PAGE = 100

/** The messages of a chat, as they come from the device and page by page from the service. */
export function createHistory({ conversation, messages, pinned }: Chat): History {
  const { path, id, scope } = conversation
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const errorText = ref('')
  const hasOlder = ref(false)
  const isLoadingOlder = ref(false)
  const loading = useLatest()

  return {
    state,
    errorText,
    hasOlder,
    isLoadingOlder,

    async open() {
      const load = messages.load()
      try {
        load.show([...(await keptMessages.read(scope))])
      } finally {
        load.end()
      }
    },

    async reload() {
      const run = loading.start()
      const load = messages.load()
      try {
        const reply = await apiService.getMessages(
          path,
          id,
          { limit: PAGE },
          { ...unshared, signal: run.signal },
        )
        if (!run.current) return false
        const page = conversation.readPage(reply)
        load.show(page.messages)
        keptMessages.save(scope, messages.list.value)
        hasOlder.value = page.hasMore
        pinned.learn(page.record)
        conversation.learn(page.record)
        state.value = 'ready'
        return true
      } catch (error) {
        if (!run.current) return false
        errorText.value = failureText(error, t('loadError'))
        state.value = 'error'
        return false
      } finally {
        load.end()
      }
    },

    async loadOlder() {},
    async loadAround() {
      return false
    },
  }
}

import { onScopeDispose } from 'vue'
import { useRouter } from 'vue-router'
import { consumeShareDraft, subscribeShareDraft } from '@/shell/sharing/shareDraft'
import type { Chat } from './chat'

/** Puts into the composer what another screen, or another app, has prepared for this chat. */
export function usePreparedText({ conversation, composer }: Chat) {
  const router = useRouter()
  const { draft, ...query } = router.currentRoute.value.query
  if (typeof draft === 'string') {
    add(draft)
    // Coming back to the screen would bring it again.
    void router.replace({ query })
  }

  /** Below what is half-written, and only once. */
  function add(text: string) {
    const { text: written } = composer.draft
    const isThere = `\n${written}\n`.includes(`\n${text}\n`)
    if (text && !isThere) composer.fill(`${written}\n${text}`.trim())
  }

  const takeShared = () => add(consumeShareDraft(conversation.kind, conversation.id))
  takeShared()
  onScopeDispose(subscribeShareDraft(takeShared))
}

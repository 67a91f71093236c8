import { onScopeDispose } from 'vue'
import { useRouter } from 'vue-router'
import { consumeShareDraft, subscribeShareDraft } from '@/shell/sharing/shareDraft'
import type { Chat } from './chat'

/** Puts into the composer what another screen, or another app, has prepared for this chat. */
export function usePreparedText({ conversation, composer }: Chat) {
  const router = useRouter()
  const { draft, ...query } = router.currentRoute.value.query
  if (typeof draft === 'string') {
    composer.fill(draft)
    // Coming back to the screen would bring it again.
    void router.replace({ query })
  }

  function takeShared() {
    const text = consumeShareDraft(conversation.kind, conversation.id)
    if (text) composer.fill(text)
  }
  takeShared()
  onScopeDispose(subscribeShareDraft(takeShared))
}

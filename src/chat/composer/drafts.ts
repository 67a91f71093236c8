import { effectScope, shallowReactive, watch } from 'vue'
import { localStore } from '@/lib/safeStorage'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import type { MessageDraft } from '../conversation/chat'

/** What is being written in each chat, for as long as the page lives. */
const drafts = new Map<string, MessageDraft>()

export function draftOf(scope: string): MessageDraft {
  const draft = drafts.get(scope) ?? begin(scope)
  drafts.set(scope, draft)
  return draft
}

/**
 * The device keeps the text as well: a phone may drop the page while somebody still looks for the words. Not in its
 * database, which loses what was written in the moment before.
 */
function begin(scope: string): MessageDraft {
  const key = `${STORE_PERSISTENCE_PREFIX}draft:${scope}`
  const draft = shallowReactive<MessageDraft>({
    text: localStore.read(key) ?? '',
    replyTo: null,
    attachment: null,
  })
  const keep = (text: string) => (text ? localStore.write(key, text) : localStore.remove(key))
  effectScope(true).run(() => watch(() => draft.text, keep))
  return draft
}

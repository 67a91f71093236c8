import { effectScope, shallowReactive, watch } from 'vue'
import { localStore } from '@/lib/safeStorage'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { protectDraft } from '@/shell/recovery/typing'
import type { MessageDraft } from '../conversation/chat'

/** What is being written in each chat, for as long as the page lives. */
const drafts = new Map<string, MessageDraft>()
// A reload would cost what waits for its photo, also when its chat has been left.
protectDraft(() => [...drafts.values()].some(({ waiting }) => waiting.length > 0))

/** All words of a draft: first those that are sent and wait. */
export const wordsIn = ({ waiting, text }: MessageDraft) =>
  [...waiting.map(sent => sent.text), text].filter(Boolean).join('\n')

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
    waiting: [],
  })
  const keep = (text: string) => (text ? localStore.write(key, text) : localStore.remove(key))
  effectScope(true).run(() => watch(() => wordsIn(draft), keep))
  return draft
}

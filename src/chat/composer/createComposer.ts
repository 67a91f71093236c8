import { reactive } from 'vue'
import type { Composer, Draft } from '../conversation/chat'
import type { Conversation } from '../conversation/conversation'

/** What is being written in each chat, for as long as the page lives. */
const drafts = new Map<string, Pick<Draft, 'text' | 'replyTo'>>()

export function createComposer({ scope }: Conversation): Composer {
  const draft: Draft = reactive({ text: '', replyTo: null, attachment: null, ...drafts.get(scope) })
  return {
    draft,
    fill(text) {
      draft.text = text
    },
    focus() {},
  }
}

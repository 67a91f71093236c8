import { keptText } from '@/lib/keptText'
import { createResendKey } from '@/lib/resendKey'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { createSupportIdempotencyKey } from './supportTicketContract'

type Draft = ReturnType<typeof begin>
const drafts = new Map<string, Draft>()

/** What is being written in a ticket. It waits there while people look at others, and outlives a reload. */
export function getKeptDraft(place: string, keyScope?: string): Draft {
  const draft = drafts.get(place) ?? begin(place, keyScope)
  drafts.set(place, draft)
  return draft
}

const begin = (place: string, keyScope?: string) => ({
  text: keptText(place),
  resendKey: createResendKey(() => createSupportIdempotencyKey(keyScope), `${place}:key`),
})

/** The person's own answer. */
export const answerDraftFor = (ticketId: string): Draft =>
  getKeptDraft(`${STORE_PERSISTENCE_PREFIX}answer:${useOwnerId().value}:${ticketId}`)

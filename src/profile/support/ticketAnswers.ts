import { keptText } from '@/lib/keptText'
import { createResendKey } from '@/lib/resendKey'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { createSupportIdempotencyKey } from './supportTicketContract'

type Answer = ReturnType<typeof begin>
const answers = new Map<string, Answer>()

/** What is being written in a ticket. It waits there while people look at others, and outlives a reload. */
export function getKeptDraft(place: string, keyScope?: string): Answer {
  const answer = answers.get(place) ?? begin(place, keyScope)
  answers.set(place, answer)
  return answer
}

const begin = (place: string, keyScope?: string) => ({
  text: keptText(place),
  resendKey: createResendKey(() => createSupportIdempotencyKey(keyScope), `${place}:key`),
})

/** The person's own answer. */
export const answerDraft = (ticketId: string): Answer =>
  getKeptDraft(`${STORE_PERSISTENCE_PREFIX}answer:${ticketId}`)

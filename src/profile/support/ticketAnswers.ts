import { keptText } from '@/lib/keptText'
import { createResendKey } from '@/lib/resendKey'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { createSupportIdempotencyKey } from './supportTicketContract'

type Answer = ReturnType<typeof begin>
const answers = new Map<string, Answer>()

/** What is being written in a ticket. It waits there while the person looks at others, and outlives a reload. */
export function answerTo(ticketId: string): Answer {
  const answer = answers.get(ticketId) ?? begin(ticketId)
  answers.set(ticketId, answer)
  return answer
}

function begin(ticketId: string) {
  const place = `${STORE_PERSISTENCE_PREFIX}answer:${ticketId}`
  return { text: keptText(place), resendKey: createResendKey(createSupportIdempotencyKey, `${place}:key`) }
}

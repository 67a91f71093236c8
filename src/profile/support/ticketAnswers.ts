import { effectScope, ref, watch } from 'vue'
import { createResendKey } from '@/lib/resendKey'
import { sessionStore } from '@/lib/safeStorage'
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
  const text = ref(sessionStore.read(place) ?? '')
  const keep = (written: string) =>
    written ? sessionStore.write(place, written) : sessionStore.remove(place)
  effectScope(true).run(() => watch(text, keep))
  return { text, resendKey: createResendKey(createSupportIdempotencyKey, `${place}:key`) }
}

import { effectScope, reactive, watch } from 'vue'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { asRecord, parseJson } from '@/lib/unknown'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { SUPPORT_CATEGORIES, type SupportCategory } from './supportTicketContract'
import t from './supportTexts'
import { getKeptDraft } from './ticketAnswers'

/** In the address of the support screen, in place of a ticket's id. */
export const NEW_TICKET = 'new'
/** The same for a complaint: each person complained about has a form of their own. */
const complaintForm = (personId: string) => `${NEW_TICKET}:${personId}`
export const isNewTicket = (ticket: string | undefined) => ticket?.split(':')[0] === NEW_TICKET

type TicketDraft = ReturnType<typeof begin>
const drafts = new Map<string, TicketDraft>()

/** What the person is writing in a form. Signed out in the middle of it, they find it again, and nobody else does. */
export function ticketDraftFor(form: string): TicketDraft {
  const place = `${STORE_PERSISTENCE_PREFIX}ticket:${useOwnerId().value}:${form}`
  const draft = drafts.get(place) ?? begin(place)
  drafts.set(place, draft)
  return draft
}

function begin(place: string) {
  const { text, resendKey } = getKeptDraft(place)
  const { category, subject, message } = asRecord(parseJson(text.value))
  const words = reactive({
    category:
      SUPPORT_CATEGORIES.find(known => known === category) ?? (SUPPORT_CATEGORIES[0] as SupportCategory),
    subject: String(subject ?? ''),
    message: String(message ?? ''),
  })
  effectScope(true).run(() => watch(words, () => (text.value = JSON.stringify(words))))
  return { words, resendKey }
}

/**
 * Prepares a complaint about somebody, and tells which form it is. What is half written there stays. Operators find the
 * person by the id: several may have one name.
 */
export function prepareComplaintDraft(personId: string, name: string): string {
  const form = complaintForm(personId)
  const { words } = ticketDraftFor(form)
  const subject = t('complaintAbout', { name, id: personId })
  if (!words.message) Object.assign(words, { category: 'complaint', subject })
  return form
}

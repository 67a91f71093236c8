import { sessionStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { SUPPORT_CATEGORIES, type SupportCategory } from './supportTicketContract'
import t from './supportTexts'

/** In the address of the support screen, in place of a ticket's id. */
export const NEW = 'new'

/** Phones close pages that are out of sight. A sign-out removes what is kept there. */
const KEY = `${STORE_PERSISTENCE_PREFIX}newTicket`

interface TicketDraft {
  category: SupportCategory
  subject: string
  message: string
}

export function readDraft(): TicketDraft {
  const { category, subject, message } = asRecord(parseJson(sessionStore.read(KEY) ?? ''))
  return {
    category: SUPPORT_CATEGORIES.find(known => known === category) ?? SUPPORT_CATEGORIES[0],
    subject: String(subject ?? ''),
    message: String(message ?? ''),
  }
}

export const keepDraft = (draft: TicketDraft) => sessionStore.write(KEY, JSON.stringify(draft))

/** A complaint about somebody, for the form that opens next. What is half written there stays. */
export function beginComplaint(name: string) {
  if (readDraft().message) return
  keepDraft({ category: 'complaint', subject: t('complaintAbout', { name }), message: '' })
}

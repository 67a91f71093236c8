import { useOwnerId } from '@/accounts/header/keptForAccount'
import { keptText } from '@/lib/keptText'
import { asRecord, parseJson } from '@/lib/unknown'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { SUPPORT_CATEGORIES, type SupportCategory } from './supportTicketContract'
import t from './supportTexts'

/** In the address of the support screen, in place of a ticket's id. */
export const NEW = 'new'

interface TicketDraft {
  category: SupportCategory
  subject: string
  message: string
}

/** What the person is writing. Signed out in the middle of it, they find it again, and nobody else does. */
export function keptDraft() {
  const kept = keptText(`${STORE_PERSISTENCE_PREFIX}newTicket:${useOwnerId().value}`)
  return {
    read(): TicketDraft {
      const { category, subject, message } = asRecord(parseJson(kept.value))
      return {
        category: SUPPORT_CATEGORIES.find(known => known === category) ?? SUPPORT_CATEGORIES[0],
        subject: String(subject ?? ''),
        message: String(message ?? ''),
      }
    },
    write: (draft: TicketDraft) => void (kept.value = JSON.stringify(draft)),
  }
}

/** A complaint about somebody, for the form that opens next. What is half written there stays. */
export function beginComplaint(name: string) {
  const draft = keptDraft()
  if (draft.read().message) return
  draft.write({ category: 'complaint', subject: t('complaintAbout', { name }), message: '' })
}

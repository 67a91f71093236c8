import { interfaceLocale } from '@/lib/texts'
import supportTexts from '@/profile/support/supportTexts'
import type {
  SupportCategory,
  SupportMessage,
  SupportStatus,
  SupportTicket,
} from '@/profile/support/supportTicketContract'
import { adminProfile } from '../../access/adminSession'
import t from './deskTexts'

/** What the service calls the states and kinds of tickets. These names are Russian, and useless in an English interface. */
export interface TicketLabels {
  statusLabels: Record<SupportStatus, string>
  categoryLabels: Record<SupportCategory, string>
}
type Known = TicketLabels | null | undefined
const isRussian = () => interfaceLocale.value !== 'en'

export const statusName = (status: SupportStatus, known: Known): string =>
  (isRussian() && known?.statusLabels[status]) || t(`status.${status}`)

export const categoryName = (category: SupportCategory, known: Known): string =>
  (isRussian() && known?.categoryLabels[category]) || supportTexts(`category.${category}`)

/** The number by which tickets know their operators; null for one who can't hold any. */
export function ownOperatorId(): number | null {
  const id = Number(adminProfile.value?.id)
  return Number.isSafeInteger(id) && id > 0 ? id : null
}

export function assigneeName({ assignee, assigned_admin_id: id }: SupportTicket): string {
  if (assignee) return assignee.full_name || assignee.username
  if (id === null) return t('assignee.none')
  if (id !== ownOperatorId()) return t('assignee.id', { id })
  return adminProfile.value?.full_name || adminProfile.value?.username || t('assignee.me')
}

export const authorName = ({ author }: SupportTicket): string => author?.full_name ?? t('unknownAuthor')
export const authorId = ({ author, user_id }: SupportTicket): string => author?.id ?? user_id ?? ''

export function senderName({ sender_type, senderAdmin, senderUser }: SupportMessage): string {
  if (sender_type === 'user') return senderUser?.full_name ?? t('unknownAuthor')
  return senderAdmin?.full_name || senderAdmin?.username || t('team')
}

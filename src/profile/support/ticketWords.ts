import t from './supportTexts'
import type { SupportTicket } from './supportTicketContract'

/** Its number, and what kind of matter it is. */
export const ticketLine = ({ public_id, category }: SupportTicket): string =>
  `${public_id} · ${t(`category.${category}`)}`

import { dateLocale } from '@/lib/texts'
import t from './supportTexts'
import type { SupportTicket } from './supportTicketContract'

/** Such as "21 дек., 11:05". */
export const ticketTime = (time: string): string =>
  new Date(time).toLocaleString(dateLocale(), {
    day: 'numeric',
    month: 'short',
    hour: '2-digit',
    minute: '2-digit',
  })

/** Its number, and what kind of matter it is. */
export const ticketLine = ({ public_id, category }: SupportTicket): string =>
  `${public_id} · ${t(`category.${category}`)}`

import { asRecord } from '@/lib/unknown'
import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { parseSupportTicketList } from './supportTicketContract'

const NEWEST = 20

/** Support has answered, or has changed how a ticket stands. Without a connection nobody would have heard of it. */
export const useSupportNews = (reload: () => unknown) =>
  useSocketEvents({
    'notification:new': event =>
      void (asRecord(asRecord(event).notification).type === 'support_ticket_update' && reload()),
    'socket:connected': reload,
  })

/** What the person has written to support, the newest first. */
export function useTickets() {
  const list = useOwnList(
    async run => parseSupportTicketList(await apiService.getSupportTickets({ limit: NEWEST }, run)).tickets,
    () => '', // the title says all there is to say
  )
  useSupportNews(list.reload)
  return list
}
export type Tickets = ReturnType<typeof useTickets>

import { apiService } from '@/server/api/apiService'
import { reloadOnNotification } from '@/server/live/reloadOnNotification'
import { useOwnList } from '@/shell/loading/useOwnList'
import { parseSupportTicketList } from './supportTicketContract'

const NEWEST = 20

/** Support has answered, or has changed how a ticket stands. */
export const reloadOnSupportUpdate = (reload: () => unknown) =>
  reloadOnNotification(['support_ticket_update'], reload)

/** What the person has written to support, the newest first. */
export function useTickets() {
  const list = useOwnList(
    async run => parseSupportTicketList(await apiService.getSupportTickets({ limit: NEWEST }, run)).tickets,
  )
  reloadOnSupportUpdate(list.reload)
  return list
}
export type TicketsState = ReturnType<typeof useTickets>

import { asRecord } from '@/lib/unknown'
import { useSocketEvents } from './useSocketEvents'

/**
 * Loads anew when a notification of these types comes. Without a connection nobody would have heard of it, so it also
 * does when the connection is back.
 */
export function reloadOnNotification(types: readonly string[], reload: () => unknown) {
  useSocketEvents({
    'notification:new': event => {
      if (types.includes(String(asRecord(asRecord(event).notification).type))) void reload()
    },
    'socket:connected': reload,
  })
}

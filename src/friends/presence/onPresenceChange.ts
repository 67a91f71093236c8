import { useSocketEvents } from '@/server/live/useSocketEvents'
import { presenceSnapshotFromEvent, type PresenceSnapshot } from './userPresenceCore'

/** Hears of friends and of others one has a chat with, whenever they come or go, for as long as a component lives. */
export function onPresenceChange(hear: (news: PresenceSnapshot) => void) {
  const read = (fallbackOnline?: boolean) => (event: unknown) => {
    const news = presenceSnapshotFromEvent(event, { fallbackOnline })
    if (news) hear(news)
  }
  useSocketEvents({ friend_online: read(true), friend_offline: read(false), 'chat:partnerStatus': read() })
}

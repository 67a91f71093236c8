import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { announceFriendshipChange } from './friendshipChanges'

/** Blocks somebody, which also ends a friendship, or forgives them. Rejects when the service hasn’t done it. */
export async function setBlocked(id: string, isBlocked: boolean) {
  const send = isBlocked ? apiService.blockUser : apiService.unblockUser
  try {
    accepted(await send(id))
  } finally {
    // The service may have it although the reply was lost.
    announceFriendshipChange()
  }
}

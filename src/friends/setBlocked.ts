import { apiService } from '@/server/api/apiService'
import { accepted } from '@/shell/loading/replies'
import { Done } from './friendsContract'
import { tellFriendshipNews } from './friendshipNews'

/** Blocks somebody, which also ends a friendship, or forgives them. Rejects when the service hasn’t confirmed it. */
export async function setBlocked(id: string, isBlocked: boolean) {
  const send = isBlocked ? apiService.blockUser : apiService.unblockUser
  try {
    Done.read(accepted(await send(id)))
  } finally {
    // The service may have it although the reply was lost.
    tellFriendshipNews()
  }
}

import { apiService } from '@/server/api/apiService'
import { useOwnList } from '@/shell/loading/useOwnList'
import { readBlockedPeople, type BlockedPerson } from './friendsContract'
import { setBlocked } from './setBlocked'

/** Whom the signed-in person has blocked, by their ids. Nobody else changes that. */
export function useBlockedPeople() {
  const list = useOwnList<BlockedPerson>(
    async run => readBlockedPeople(await apiService.getBlockedUsers(run)),
    { canWait: true },
  )
  async function unblock(id: string) {
    try {
      await setBlocked(id, false)
      list.remove(id)
    } finally {
      void list.reload()
    }
  }
  return { ...list, unblock }
}

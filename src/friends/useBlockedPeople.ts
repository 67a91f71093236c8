import { apiService } from '@/server/api/apiService'
import { accepted } from '@/shell/loading/replies'
import { useOwnList } from '@/shell/loading/useOwnList'
import { BlockedPeople, type BlockedPerson } from './friendsContract'
import { setBlocked } from './setBlocked'

/** Whom the signed-in person has blocked, by their ids. Nobody else changes that. */
export function useBlockedPeople() {
  const list = useOwnList<BlockedPerson>(
    async run => BlockedPeople.read(accepted(await apiService.getBlockedUsers(run))),
    () => '', // the title says all there is to say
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

import { apiService } from '@/server/api/apiService'
import { accepted } from '@/shell/loading/replies'
import { useOwnList } from '@/shell/loading/useOwnList'
import { BlockedPeople, Done, type BlockedPerson } from './friendsContract'
import { tellFriendshipNews, useFriendshipNews } from './friendshipNews'
import t from './friendsTexts'

/** Whom the signed-in person has blocked, by their ids. */
export function useBlockedPeople() {
  const list = useOwnList<BlockedPerson>(
    async run => BlockedPeople.read(accepted(await apiService.getBlockedUsers(run))),
    () => t('blocked.error'),
  )
  useFriendshipNews(list.reload)

  /** Rejects when the service hasn't confirmed it. Whether it holds all the same, the list tells soon after. */
  async function change(send: (id: string) => Promise<unknown>, id: string, take: () => void) {
    try {
      Done.read(accepted(await send(id)))
      take()
    } finally {
      tellFriendshipNews()
    }
  }
  return {
    ...list,
    /** Ends the friendship, too. */
    block: (person: BlockedPerson) => change(apiService.blockUser, person.id, () => list.add(person)),
    unblock: (id: string) => change(apiService.unblockUser, id, () => list.remove(id)),
  }
}

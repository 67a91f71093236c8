import { apiService } from '@/server/api/apiService'
import { acknowledged } from '@/server/api/replies'
import { ensureGone } from '@/server/api/requestErrors'
import { useOwnList } from '@/shell/loading/useOwnList'
import { readFriendships, type Friendship } from './friendsContract'
import { announceFriendshipChange, onFriendshipChange } from './friendshipChanges'
import { onPresenceChange } from './presence/onPresenceChange'
import { mergePresenceIntoUser } from './presence/userPresenceCore'

/** The friends of the signed-in person, as they are now. An entry has the id of the friendship. */
export function useFriendList() {
  const list = useOwnList<Friendship>(async run => readFriendships(await apiService.getFriends(run)), {
    goInSilence: true,
    newcomers: 'last',
  })
  onPresenceChange(news =>
    list.hear(rows => rows.map(row => ({ ...row, friend: mergePresenceIntoUser(row.friend, news) }))),
  )
  onFriendshipChange(list.reload)

  async function remove(id: string) {
    await ensureGone(async () => acknowledged(await apiService.removeFriend(id)))
    list.remove(id)
    announceFriendshipChange()
  }
  return { ...list, remove }
}
export type FriendList = ReturnType<typeof useFriendList>

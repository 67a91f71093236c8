import { apiService } from '@/server/api/apiService'
import { useOwnList } from '@/shell/loading/useOwnList'
import { readFriendships, type Friendship } from './friendsContract'
import { hearFriendshipNews } from './friendshipNews'
import { usePresenceNews } from './presence/usePresenceNews'
import { mergePresenceIntoUser } from './presence/userPresenceCore'

/** The friends of the signed-in person, as they are now. An entry has the id of the friendship. */
export function useFriendList() {
  const list = useOwnList<Friendship>(async run => readFriendships(await apiService.getFriends(run)), {
    goInSilence: true,
    newcomers: 'last',
  })
  usePresenceNews(news =>
    list.hear(rows => rows.map(row => ({ ...row, friend: mergePresenceIntoUser(row.friend, news) }))),
  )
  hearFriendshipNews(list.reload)
  return list
}
export type FriendList = ReturnType<typeof useFriendList>

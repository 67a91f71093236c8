import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { accepted } from '@/shell/loading/replies'
import { useOwnList } from '@/shell/loading/useOwnList'
import { Friendships, type Friendship } from './friendsContract'
import t from './friendsTexts'
import { usePresenceNews } from './presence/usePresenceNews'
import { mergePresenceIntoUser } from './presence/userPresenceCore'

/** The friends of the signed-in person, as they are now. An entry has the id of the friendship. */
export function useFriendList() {
  const list = useOwnList<Friendship>(
    async run => Friendships.read(accepted(await apiService.getFriends(run))),
    () => t('loadListError'),
  )
  usePresenceNews(news =>
    list.hear(rows => rows.map(row => ({ ...row, friend: mergePresenceIntoUser(row.friend, news) }))),
  )
  useSocketEvents({
    friend_request_accepted: list.reload,
    'socket:connected': list.reload,
  })
  return list
}

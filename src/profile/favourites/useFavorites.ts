import * as v from 'valibot'
import { mergePresenceIntoUser } from '@/friends/presence/userPresenceCore'
import { onPresenceChange } from '@/friends/presence/onPresenceChange'
import { defineContract, lenient, lenientList, object } from '@/lib/defineContract'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted, readReplyList } from '@/server/api/replies'
import { Person } from '@/server/person'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'

const Favorites = defineContract(
  'FAVORITES_INVALID',
  lenientList(
    v.pipe(
      v.record(v.string(), v.unknown()),
      // The helper may be all that a service tells.
      v.transform(row => ({ ...row, helper: row.helper ?? row })),
      object({
        note: lenient(v.string()),
        helper: object({
          ...Person.entries,
          is_online: lenient(v.boolean()),
          last_seen: lenient(v.string()),
        }),
      }),
      v.transform(favorite => ({ id: favorite.helper.id, ...favorite })),
    ),
  ),
)
export type FavoritePerson = ReturnType<typeof Favorites.read>[number]

export const readFavorites = (reply: unknown) => Favorites.read(readReplyList(reply, 'favorites') ?? [])

/** The people whom the signed-in person has starred. */
export const useFavorites = () => useFavoriteList(apiService.getUserFavorites, apiService.removeUserFavorite)

/** The helpers whom they have kept after a help. To some services that is another list. */
export const useFavoriteHelpers = () =>
  useFavoriteList(apiService.getFavoriteHelpers, apiService.removeFavoriteHelper)

/** Such a list as it is now. An entry has the id of the helper. */
function useFavoriteList(
  ask: (run: Run) => Promise<unknown>,
  takeOut: (helperId: string) => Promise<unknown>,
) {
  const list = useOwnList<FavoritePerson>(async run => readFavorites(await ask(run)), { newcomers: 'last' })
  useSocketEvents({ 'socket:connected': list.reload })
  onPresenceChange(news =>
    list.hear(rows => rows.map(row => ({ ...row, helper: mergePresenceIntoUser(row.helper, news) }))),
  )

  /** Rejects when the service has not confirmed it; the helper is still there then. */
  async function remove(helperId: string) {
    accepted(await takeOut(helperId))
    list.remove(helperId)
  }
  return { ...list, remove }
}
export type FavoriteList = ReturnType<typeof useFavoriteList>

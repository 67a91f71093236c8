import * as v from 'valibot'
import { mergePresenceIntoUser } from '@/friends/presence/userPresenceCore'
import { usePresenceNews } from '@/friends/presence/usePresenceNews'
import { defineContract, maybe, object, readable } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import { Person } from '@/server/person'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { accepted } from '@/shell/loading/replies'
import { useOwnList } from '@/shell/loading/useOwnList'

const Favorites = defineContract(
  'FAVORITES_INVALID',
  object({
    favorites: maybe(
      readable(
        v.pipe(
          object({
            note: maybe(v.string()),
            helper: object({
              ...Person.entries,
              is_online: maybe(v.boolean()),
              last_seen: maybe(v.string()),
            }),
          }),
          v.transform(favorite => ({ id: favorite.helper.id, ...favorite })),
        ),
      ),
    ),
  }),
)
export type Favorite = NonNullable<ReturnType<typeof Favorites.read>['favorites']>[number]

/** The helpers whom the signed-in person wants to find again, as they are now. An entry has the id of the helper. */
export function useFavorites() {
  const list = useOwnList<Favorite>(
    async run => Favorites.read(accepted(await apiService.getUserFavorites(run))).favorites ?? [],
    () => '',
    { newcomers: 'last' },
  )
  useSocketEvents({ 'socket:connected': list.reload })
  usePresenceNews(news =>
    list.hear(rows => rows.map(row => ({ ...row, helper: mergePresenceIntoUser(row.helper, news) }))),
  )

  /** Rejects when the service has not confirmed it; the helper is still there then. */
  async function remove(helperId: string) {
    accepted(await apiService.removeUserFavorite(helperId))
    list.remove(helperId)
  }
  return { ...list, remove }
}
export type FavoriteList = ReturnType<typeof useFavorites>

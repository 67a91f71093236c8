import * as v from 'valibot'
import { mergePresenceIntoUser, type PresenceSnapshot } from '@/friends/presence/userPresenceCore'
import { onPresenceChange } from '@/friends/presence/onPresenceChange'
import { uuid } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import { fetchIfExists } from '@/server/api/requestErrors'
import { useLoad } from '@/shell/loading/useLoad'
import { parsePublicProfile, type PublicProfile } from './publicProfileContract'
import t from './publicProfileTexts'

/** What everybody may see of a person; ready without content when there is nobody. */
export function usePublicProfile(userId: string) {
  /** Heard while a reply was on its way, which may not know it yet. */
  let heard: PresenceSnapshot | null = null
  const withNews = (known: PublicProfile) => ({ ...known, user: mergePresenceIntoUser(known.user, heard) })

  const profile = useLoad(
    async run => {
      if (!v.is(uuid, userId)) return null
      heard = null
      const ask = async () =>
        withNews(parsePublicProfile(await apiService.getPublicUserProfile(userId, run), userId))
      return fetchIfExists(ask, [400, 404])
    },
    () => t('loadFailedDetail'),
  )
  const { content, state, load } = profile

  onPresenceChange(news => {
    if (news.userId !== userId) return
    heard = news
    if (content.value) content.value = withNews(content.value)
  })
  void load()
  return {
    ...profile,
    /** Over a bad line the reply that is on its way comes sooner than another one would. */
    renew: () => state.value === 'loading' || load(),
  }
}

import { computed, watch, type Ref } from 'vue'
import { readAskedIds } from '@/friends/friendsContract'
import { reloadOnFriendshipChange } from '@/friends/friendshipChanges'
import { useAddFriend } from '@/friends/useAddFriend'
import type { FriendshipStatus } from '@/friends/useFriendships'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'
import type { PublicProfile } from './publicProfileContract'
import t from './publicProfileTexts'

/**
 * How the signed-in person stands to the one whose profile they look at. The profile tells of a friendship, but not of
 * a request. That is looked up after it, so that whoever accepts never seems to be a stranger in between.
 */
export function useFriendshipStatus(
  userId: string,
  { isOwn, profile, renew }: { isOwn: boolean; profile: Ref<PublicProfile | null>; renew: () => unknown },
) {
  const { addFriend: ask, isAsking } = useAddFriend()
  const {
    content: isAsked,
    state,
    load: lookUp,
  } = useLoad(
    async run => readAskedIds(await apiService.getSentFriendRequests(run)).includes(userId.toLowerCase()),
    () => t('loadFailedDetail'),
  )
  const isFriend = computed(() => Boolean(profile.value?.isFriend))

  watch(profile, () => {
    if (isFriend.value) isAsked.value = null
    else if (!isOwn && isAsked.value !== false) void lookUp()
  })
  // Only a friendship or a request can end without a word.
  reloadOnFriendshipChange(renew, () => isFriend.value || Boolean(isAsked.value))

  const friendship = computed((): FriendshipStatus | undefined => {
    if (isAsking(userId)) return 'asking'
    if (isFriend.value) return 'friend'
    if (isAsked.value) return 'asked'
    // Whoever can't be told apart from a stranger may be asked: the service knows better then.
    return isAsked.value === null && state.value === 'loading' ? undefined : 'none'
  })
  /** Also when they are friends by now: the profile comes with it soon. */
  const addFriend = async () => void (isAsked.value = (await ask(userId)) ? true : null)

  return { friendship, addFriend }
}

import { computed, ref } from 'vue'
import { useFriendships } from '@/friends/useFriendships'
import { apiService } from '@/server/api/apiService'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useLoad } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import type { RatingStatus } from '../rating/ratingContract'
import { useRatingStatusCheck } from '../rating/useRatingStatusCheck'
import { parseMyHelps } from './myHelpsContract'
import t from './myHelpsTexts'

/** How far the two have rated each other; null when nobody can tell. */
export type MutualRatingStatus = 'loading' | 'open' | 'sent' | 'complete' | 'closed' | null

/** The help that somebody has given, and what they can still do about it. */
export function useMyHelps() {
  const me = useOwnerId()
  const toast = useToast()
  const ratings = ref<Record<string, MutualRatingStatus>>({})
  const { friendshipWith, addFriend: ask } = useFriendships({ isStrict: true })
  const { content, state, errorTitle, load } = useLoad(
    async run => parseMyHelps(await apiService.getMyResponses('accepted', run), me.value ?? ''),
    () => t('tryAgain'),
  )
  const helps = computed(() => content.value ?? [])
  const askAbout = useRatingStatusCheck((id, status) => (ratings.value[id] = status && readRating(status)))
  function checkRating(id: string) {
    ratings.value[id] ??= 'loading'
    askAbout(id)
  }

  async function addFriend(requesterId: string) {
    const friendship = await ask(requesterId)
    if (friendship) toast.success(t(friendship === 'friend' ? 'friendAccepted' : 'friendRequestSent'))
  }

  useSocketEvents({ 'helpRequest:completed': load, 'socket:connected': load })
  void load()

  return { helps, ratings, checkRating, state, errorTitle, load, friendshipWith, addFriend }
}

function readRating({
  mutualRatingsComplete,
  currentUserHasRated,
  canRate,
}: RatingStatus): MutualRatingStatus {
  if (mutualRatingsComplete == null || canRate == null) return null
  if (mutualRatingsComplete) return 'complete'
  if (currentUserHasRated) return 'sent'
  return canRate ? 'open' : 'closed'
}

import { computed, ref, watch } from 'vue'
import { useFriendships } from '@/friends/useFriendships'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useLoad } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import { parseRatingStatus } from '../ratingContract'
import { parseMyHelps } from './myHelpsContract'
import t from './myHelpsTexts'

/** How far the two have rated each other; null when nobody can tell. */
export type Rating = 'loading' | 'open' | 'sent' | 'complete' | 'closed' | null

/** The help that somebody has given, and what they can still do about it. */
export function useMyHelps() {
  const auth = useAuthStore()
  const toast = useToast()
  const ratings = ref<Record<string, Rating>>({})
  const { friendshipWith, addFriend: ask } = useFriendships()
  const { content, state, errorTitle, load } = useLoad(
    async run => {
      if (!auth.user) await auth.checkAuth().catch(() => {})
      return parseMyHelps(await apiService.getMyResponses('accepted', run), auth.user?.id ?? '')
    },
    () => t('loadError'),
  )
  const helps = computed(() => content.value ?? [])
  const rating = useLatest()

  watch(helps, loadRatings)

  async function loadRatings() {
    const { signal } = rating.start()
    const rated = helps.value.filter(({ status, user }) => status === 'completed' && user)
    ratings.value = Object.fromEntries(rated.map(({ id }) => [id, ratings.value[id] ?? 'loading']))
    await Promise.all(
      rated.map(async ({ id }) => {
        const status = await apiService.getRatingStatus(id, { signal }).then(
          reply => readRating(reply, id),
          () => null,
        )
        if (!signal.aborted) ratings.value[id] = status
      }),
    )
  }

  async function addFriend(requesterId: string) {
    const friendship = await ask(requesterId)
    if (friendship) toast.success(t(friendship === 'friend' ? 'friendAccepted' : 'friendRequestSent'))
  }

  useSocketEvents({ 'helpRequest:completed': load, 'socket:connected': load })
  void load()

  return { helps, ratings, loadRatings, state, errorTitle, load, friendshipWith, addFriend }
}

function readRating(reply: unknown, requestId: string): Rating {
  try {
    const { mutualRatingsComplete, currentUserHasRated, canRate } = parseRatingStatus(reply, requestId)
    if (mutualRatingsComplete) return 'complete'
    if (currentUserHasRated) return 'sent'
    return canRate ? 'open' : 'closed'
  } catch {
    return null
  }
}

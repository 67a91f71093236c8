import { computed, ref, shallowRef, watch } from 'vue'
import { AskedIds, FriendIds, readFriendRequest } from '@/friends/friendsContract'
import { useLatest, type Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { failureText } from '@/shell/loading/replies'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { parseRating, parseRatingStatus } from '../ratingContract'
import { parseMyHelps, type MyHelp } from './historyContract'
import t from './historyTexts'

/** How far the two have rated each other; null when nobody can tell. */
type Rating = 'loading' | 'open' | 'sent' | 'complete' | 'closed' | null
type Friendship = 'friend' | 'asked' | 'asking' | 'none' | null

/** The help that somebody has given, and what they can still do about it. */
export function useMyHelps() {
  const auth = useAuthStore()
  const toast = useToast()
  const ratings = ref<Record<string, Rating>>({})
  const friendships = ref<Record<string, Friendship>>({})
  const { content, state, errorTitle, load } = useLoad(fetchHelps, () => t('loadError'))
  const helps = computed(() => content.value?.helps ?? [])
  const rating = useLatest()

  async function fetchHelps(run: Run) {
    const [responses, ...friends] = await Promise.allSettled([
      apiService.getMyResponses('accepted', run),
      apiService.getFriends(run),
      apiService.getSentFriendRequests(run),
    ])
    if (responses.status === 'rejected') throw responses.reason
    return { helps: parseMyHelps(responses.value, auth.user?.id ?? ''), friends }
  }
  watch(content, loaded => {
    friendships.value = readFriendships(loaded?.friends ?? [])
    void loadRatings(rating.start())
  })

  /** Without the lists of friends the help is still worth showing. */
  function readFriendships([friends, sent]: PromiseSettledResult<unknown>[]): Record<string, Friendship> {
    const people = helps.value.map(({ user_id }) => user_id)
    try {
      if (friends?.status !== 'fulfilled' || sent?.status !== 'fulfilled') throw new Error('No answer')
      const [friendIds, askedIds] = [FriendIds.read(friends.value), AskedIds.read(sent.value)]
      return Object.fromEntries(
        people.map(id => [id, friendIds.has(id) ? 'friend' : askedIds.has(id) ? 'asked' : 'none']),
      )
    } catch {
      return Object.fromEntries(people.map(id => [id, null]))
    }
  }

  async function loadRatings({ signal }: Run) {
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

  async function addFriend({ user_id }: MyHelp) {
    if (friendships.value[user_id] !== 'none') return
    friendships.value[user_id] = 'asking'
    try {
      const status = readFriendRequest(await apiService.sendFriendRequest(user_id), user_id)
      const isAccepted = status === 'accepted'
      friendships.value[user_id] = isAccepted ? 'friend' : 'asked'
      toast.success(t(isAccepted ? 'friendAccepted' : 'friendRequestSent'))
    } catch (error) {
      friendships.value[user_id] = 'none'
      if (isCancellationError(error)) return
      toast.error(failureText(error, t('friendError')))
      // The reply to an earlier press was lost, or the other one has asked.
      if (statusOf(error) === 409) void load()
    }
  }

  useSocketEvents({ 'helpRequest:completed': load, 'socket:connected': load })
  void load()

  return { helps, ratings, friendships, state, errorTitle, load, addFriend }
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

/** Rates the requester of a completed request. Closing the dialog gives the rating up. */
export function useRequesterRating(setRating: (requestId: string, rating: Rating) => void) {
  const toast = useToast()
  const rated = shallowRef<MyHelp>()
  const { isSending, error, send, end } = useSending(deliver, () => t('ratingError'))

  function close() {
    end()
    error.value = ''
    rated.value = undefined
  }

  async function deliver(run: Run, rating: { rating: number; comment: string | null }) {
    const request = rated.value
    if (!request) return
    const reply = await apiService.createRating(request.id, rating, run)
    if (!run.current) return
    setRating(request.id, parseRating(reply, request.id).mutualRatingsComplete ? 'complete' : 'sent')
    toast.success(t('ratingSuccess'))
    close()
  }

  return { rated, isSending, error, rate: send, close }
}

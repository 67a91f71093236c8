import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import { apiService } from '@/server/api/apiService'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useFriendships } from './useFriendships'

vi.mock('@/server/live/useSocketEvents', () => ({ useSocketEvents: () => {} }))
vi.mock('@/server/live/wsService', () => ({ wsService: { isConnected: true } }))

const [ME, ANNA, IGOR, OLGA] = [1, 2, 3, 4].map(end => `00000000-0000-4000-8000-00000000000${end}`) as [
  string,
  string,
  string,
  string,
]
const list = (...data: object[]) => ({ success: true, data, count: data.length })
const askedFor = (id: string) => ({ id: ME, user_id: ME, friend_id: id, status: 'pending', receiver: { id } })

const answerAsked = () => vi.spyOn(apiService, 'getSentFriendRequests')
beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(apiService, 'getFriends').mockResolvedValue(list({ friend: { id: ANNA } }))
  answerAsked().mockResolvedValue(list(askedFor(IGOR)))
})

function open(options = {}) {
  const scope = effectScope()
  // It would ask again after ten seconds, and a busy machine may still be in the next test by then.
  onTestFinished(() => scope.stop())
  const { friendshipWith, addFriend } = scope.run(() => useFriendships(options))!
  return { addFriend, all: () => [ANNA, IGOR, OLGA].map(friendshipWith) }
}

it('tells friends, those who have been asked, and strangers', async () => {
  const { all } = open()
  expect(all()).toEqual([undefined, undefined, undefined])
  await vi.waitFor(() => expect(all()).toEqual(['friend', 'asked', 'none']))
})

it('takes nobody for a stranger when only one of the lists has come', async () => {
  answerAsked().mockRejectedValue(createHttpError(500, {}))
  const { all } = open()
  await vi.waitFor(() => expect(all()).toEqual(['unknown', 'unknown', 'unknown']))
})

it.each([
  [false, ['friend', 'asked', 'none']],
  [true, ['unknown', 'unknown', 'unknown']],
])(
  'knows the others beside a friend of whom nothing can be read, unless strict: %s',
  async (isStrict, known) => {
    vi.mocked(apiService.getFriends).mockResolvedValue(list({ friend: { id: ANNA } }, { friend: null }))
    const { all } = open({ isStrict })
    await vi.waitFor(() => expect(all()).toEqual(known))
  },
)

it('finds out that a request has arrived although its reply was lost', async () => {
  const { all, addFriend } = open()
  await vi.waitFor(() => expect(all()[2]).toBe('none'))
  vi.spyOn(apiService, 'sendFriendRequest').mockRejectedValue(new Error('Network Error'))
  answerAsked().mockResolvedValue(list(askedFor(OLGA)))
  const adding = addFriend(OLGA)
  expect(all()[2]).toBe('asking')
  expect(await adding).toBeUndefined()
  await vi.waitFor(() => expect(all()[2]).toBe('asked'))
})

it('asks again and again only while a friendship or a request is shown, which may end without a word', async () => {
  vi.useFakeTimers()
  const { friendshipWith } = effectScope().run(useFriendships)!
  const asksFor = async (id: string) => {
    friendshipWith(id)
    vi.mocked(apiService.getFriends).mockClear()
    await vi.advanceTimersByTimeAsync(35_000)
    return vi.mocked(apiService.getFriends).mock.calls.length
  }
  await vi.advanceTimersByTimeAsync(0)
  expect([await asksFor(OLGA), await asksFor(IGOR)]).toEqual([0, 3])
  vi.useRealTimers()
})

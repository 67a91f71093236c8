import * as v from 'valibot'
import type { Service } from '../service'

export function friends({ route, state }: Service) {
  route('GET', '/friends/count', ({ user }) => {
    const mine = [...state.friendships.values()].filter(f => f.user_id === user.id || f.friend_id === user.id)
    return { data: { friends: mine.length } }
  })
  route('POST', '/friends/request', v.object({ friend_id: v.string() }), ({ input }) => ({
    data: input.friend_id,
  }))
}

import { whereIs } from '../accounts/people'
import { stopRinging } from '../calls/ending'
import { partnersOf } from '../chat/chat'
import { tellOnlineCount } from '../chat/groups'
import { partnerStatus } from '../chat/records'
import type { Service } from '../service'
import type { User } from '../state'
import { friendIn, friendshipsOf } from './friendships'

const graceMs = 5000

/** Who is online: from their first connection until a little after the last, so that a reconnection goes unnoticed. */
export function presence(service: Service) {
  const { live, state } = service
  const present = new WeakSet<User>()
  const leaving = new WeakMap<User, NodeJS.Timeout>()

  function announce(user: User, isOnline: boolean) {
    Object.assign(user, { is_online: isOnline, last_seen: new Date().toISOString() })
    const news = { friendId: user.id, is_online: user.is_online, last_seen: user.last_seen }
    for (const friendship of friendshipsOf(state, user.id, 'accepted')) {
      live.to(friendIn(friendship, user.id), isOnline ? 'friend_online' : 'friend_offline', news)
    }
    for (const partnerId of partnersOf(state, user.id))
      live.to(partnerId, 'chat:partnerStatus', partnerStatus(state, user, partnerId))
    tellOnlineCount({ live, state })
    if (!user.is_available_to_help) return
    if (isOnline) {
      live.toMap(user.id, 'helper:came_online', { ...whereIs(user), timestamp: Date.now() })
    } else live.toMap(user.id, 'helper:went_offline')
  }

  function leave(user: User) {
    // After a reset another record has taken this one's place.
    const isGone = !live.isConnected(user.id) && state.users.get(user.id) === user
    if (!isGone || !present.delete(user)) return
    announce(user, false)
    stopRinging(service, user)
  }

  live.onConnection((socket, { user }) => {
    if (!present.has(user)) announce(user, true)
    present.add(user)
    socket.on('disconnect', () => {
      clearTimeout(leaving.get(user))
      leaving.set(user, setTimeout(leave, graceMs, user).unref())
    })
  })
}

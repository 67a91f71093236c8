import * as v from 'valibot'
import { rows } from '../fields'
import { allow, find } from '../refusal'
import { newestFirst } from '../requests/records'
import type { Service } from '../service'
import type { User } from '../state'
import type { Notification } from './notify'

const Page = v.object({
  limit: v.optional(rows, '20'),
  offset: v.optional(rows, '0'),
  unread_only: v.optional(v.string()),
})

export function notifications({ route, state }: Service) {
  const mine = (user: User) =>
    [...state.notifications.values()].filter(notification => notification.user_id === user.id)
  const isUnread = ({ is_read }: Notification) => !is_read

  function own(user: User, id: string | undefined) {
    const notification = find(state.notifications, id)
    allow({ who: notification.user_id === user.id })
    return notification
  }

  route('GET', '/notifications', Page, ({ user, input: { limit, offset, unread_only } }) => {
    const all = newestFirst(mine(user))
    const unread = all.filter(isUnread)
    const matching = unread_only === 'true' ? unread : all
    return {
      data: matching.slice(offset, offset + limit),
      count: matching.length,
      unread_count: unread.length,
    }
  })

  route('PUT', '/notifications/:id/read', ({ user, params }) => {
    own(user, params.id).is_read = true
  })

  route('PUT', '/notifications/read-all', ({ user }) => {
    for (const notification of mine(user)) notification.is_read = true
  })

  route('PUT', '/notifications/help-request/:id/read', ({ user, params }) => {
    for (const notification of mine(user)) {
      if (notification.data.help_request_id === params.id) notification.is_read = true
    }
  })

  route('DELETE', '/notifications/:id', ({ user, params }) => {
    state.notifications.delete(own(user, params.id).id)
  })
}

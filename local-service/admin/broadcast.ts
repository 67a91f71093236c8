/*
 * Picks the push installations whose owners belong to the target group, notifies those owners live
 * and reports how it went. The report counts installations, while the notifications go out once
 * per person.
 */
import * as v from 'valibot'
import { ago, days } from '../demo'
import type { Service } from '../service'
import type { State, User } from '../state'

/**
 * Trimming comes first, so a text of spaces is refused and the limit applies to what remains.
 */
const filled = (length: number) => v.pipe(v.string(), v.trim(), v.nonEmpty(), v.maxLength(length))

const Broadcast = v.object({
  target: v.picklist(['all', 'active', 'helpers', 'users_with_requests']),
  title: filled(120),
  body: filled(500),
  url: v.string(),
})
type Target = v.InferOutput<typeof Broadcast>['target']

/** Push messages to many people at once. No push can be sent from here: people get them as live notifications. */
export function adminBroadcast({ admin, state, notify }: Service) {
  admin('user_management')('POST', '/admin/notifications/send', Broadcast, ({ input }) => {
    const { target, title, body: text } = input
    // An installation whose owner no longer exists is left out of all counts.
    const installations = [...state.pushInstallations.values()].filter(({ user_id }) => {
      const owner = state.users.get(user_id)
      return owner && isMeant(state, target, owner)
    })
    const reached = installations.filter(({ invalid }) => !invalid)
    // Somebody with two valid phones counts twice as delivered but hears the message once.
    for (const owner of new Set(reached.map(({ user_id }) => user_id)))
      notify(owner, 'admin_notification', { title, text })

    const failed = installations.length - reached.length
    return {
      target,
      recipients: installations.length,
      delivered: reached.length,
      failed,
      invalidTokens: failed,
      unknown: 0,
      not_attempted: 0,
      sent_at: new Date().toISOString(),
    }
  })
}

function isMeant({ requests }: State, target: Target, user: User): boolean {
  // A missing last_seen becomes an empty text, which sorts before any date, so such a person
  // counts only while online.
  if (target === 'active') return user.is_online || (user.last_seen ?? '') > ago(30 * days)
  if (target === 'helpers') return user.is_available_to_help
  if (target === 'all') return true
  // What remains is "users_with_requests", and only a request that is still active counts.
  return [...requests.values()].some(({ user_id, status }) => user_id === user.id && status === 'active')
}

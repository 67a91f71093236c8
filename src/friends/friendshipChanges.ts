import { onScopeDispose } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { keepUpToDate, tellOtherWindows } from '@/shell/loading/keepUpToDate'

const listeners = new Set<() => unknown>()

/** Tells when somebody here has changed how people stand to each other, and what the other side does live. */
export function onFriendshipChange(hear: () => unknown) {
  listeners.add(hear)
  onScopeDispose(() => listeners.delete(hear))
  useSocketEvents({
    friend_request_received: hear,
    friend_request_accepted: hear,
    'socket:connected': hear,
  })
}

/**
 * For whatever shows how people stand to each other and isn't a list of its own: `reload` runs when that may have
 * changed. Only requests and acceptances are told live. Of a refusal, a removal or a block nobody tells, so the service
 * is asked every few seconds while somebody looks and there is something that `mayEnd`.
 */
export function reloadOnFriendshipChange(reload: () => unknown, mayEnd = () => true) {
  // Started again and again, a load over a bad line would never arrive.
  const hear = mergedReload(async () => void (await reload()))
  onFriendshipChange(hear)
  keepUpToDate(hear, { isUnsure: mayEnd })
}

/** The person has changed how they stand to somebody, or may have: the reply can be lost. */
export function announceFriendshipChange() {
  listeners.forEach(hear => void hear())
  tellOtherWindows()
}

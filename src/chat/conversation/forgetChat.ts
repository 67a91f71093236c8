import { draftOf } from '../composer/drafts'
import { cacheKeyOf } from '../outbox/destinations'
import { cancelMessagesTo } from '../outbox/messageOutbox'
import { messageCache } from './messageCache'

/** Leaves nothing on this device of a chat that the account is no longer in. */
export async function forgetChat(chat: Parameters<typeof cacheKeyOf>[0]) {
  const scope = cacheKeyOf(chat)
  Object.assign(draftOf(scope), { text: '', replyTo: null, attachment: null, waiting: [] })
  messageCache.forget(scope)
  await cancelMessagesTo(chat.ownerUserId, chat)
  messageCache.forget(scope) // one may have got through all the same
}

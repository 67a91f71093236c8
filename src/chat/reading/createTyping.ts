import type { Chat, RoomHandlers } from '../conversation/chat'
import { createTypists } from './createTypists'

/** Who else is writing. */
export function createTyping({ conversation }: Chat) {
  const { typists, remember, forget } = createTypists()
  const [starts, stops] = conversation.live.typing
  const hears: RoomHandlers = {
    [starts]({ userId }) {
      if (userId !== conversation.me) remember(String(userId))
    },
    [stops]: ({ userId }) => forget(String(userId)),
  }
  return { typists, forget, hears }
}

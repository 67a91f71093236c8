import { onScopeDispose, ref } from 'vue'
import type { Chat, RoomHandlers } from '../conversation/chat'

/** The end may get lost on its way. */
const FORGET_MS = 3000

/** Who else is writing. */
export function createTyping({ conversation }: Chat) {
  const typists = ref<string[]>([])
  const timers = new Map<string, ReturnType<typeof setTimeout>>()

  function forget(userId: string) {
    clearTimeout(timers.get(userId))
    timers.delete(userId)
    typists.value = [...timers.keys()]
  }
  function remember(userId: string) {
    if (userId === conversation.me) return
    clearTimeout(timers.get(userId))
    timers.set(userId, setTimeout(forget, FORGET_MS, userId))
    typists.value = [...timers.keys()]
  }

  onScopeDispose(() => timers.forEach(clearTimeout))

  const [starts, stops] = conversation.live.typing
  const hears: RoomHandlers = {
    [starts]: ({ userId }) => remember(String(userId)),
    [stops]: ({ userId }) => forget(String(userId)),
  }
  return { typists, forget, hears }
}

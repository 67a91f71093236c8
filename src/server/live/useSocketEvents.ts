import { onScopeDispose, watch } from 'vue'
import type { HeardEventName } from './events'
import { wsService, type LiveEventHandler } from './wsService'

/**
 * Live events for as long as a component lives. Call it while the component is set up and not after its first
 * load, or what happens during the load is missed.
 */
export function useSocketEvents<Name extends HeardEventName>(handlers: Record<Name, LiveEventHandler>) {
  // Functions of our own: two components may hand in the same one, and one of them may go before the other.
  const events = (Object.entries(handlers) as [Name, LiveEventHandler][]).map(
    ([name, handler]) => [name, (payload: unknown) => handler(payload)] as const,
  )
  // A sign-out forgets all listeners. The next sign-in has a new socket, and is listened to again.
  watch(
    () => wsService.socket,
    () => events.forEach(([name, handler]) => wsService.on(name, handler)),
    { immediate: true },
  )
  onScopeDispose(() => events.forEach(([name, handler]) => wsService.off(name, handler)))
}

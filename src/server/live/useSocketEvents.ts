import { onScopeDispose, watch } from 'vue'
import { secondNameOf, type HeardEventName } from './events'
import { wsService, type LiveEventHandler } from './wsService'

/**
 * Live events for as long as a component lives. Call it while the component is set up and not after its first
 * load, or what happens during the load is missed.
 */
export function useSocketEvents<Name extends HeardEventName>(handlers: Record<Name, LiveEventHandler>) {
  const events = (Object.entries(handlers) as [Name, LiveEventHandler][]).flatMap(([name, handler]) => {
    // A function of our own: two components may hand in the same one, and one of them may go before the other.
    const hear = (payload: unknown) => handler(payload)
    const names = [name, secondNameOf(name)].filter(name => name !== undefined)
    return names.map(name => [name, hear] as const)
  })
  // A sign-out forgets all listeners. The next sign-in has a new socket, and is listened to again.
  watch(
    () => wsService.socket,
    () => events.forEach(([name, handler]) => wsService.on(name, handler)),
    { immediate: true },
  )
  onScopeDispose(() => events.forEach(([name, handler]) => wsService.off(name, handler)))
}

import { onScopeDispose, watch } from 'vue'
import { SECOND_NAMES, type EventName, type HeardEventName } from './events'
import { wsService, type LiveEventHandler } from './wsService'

/** Within this time the same news under the other name is an echo. */
const ECHO_MS = 1000

/**
 * Live events for as long as a component lives. Call it while the component is set up and not after its first
 * load, or what happens during the load is missed.
 */
export function useSocketEvents<Name extends HeardEventName>(handlers: Record<Name, LiveEventHandler>) {
  const events = (Object.entries(handlers) as [Name, LiveEventHandler][]).flatMap(([name, handler]) =>
    listenersFor(name, handler),
  )
  // A sign-out forgets all listeners. The next sign-in has a new socket, and is listened to again.
  watch(
    () => wsService.socket,
    () => events.forEach(([name, handler]) => wsService.on(name, handler)),
    { immediate: true },
  )
  onScopeDispose(() => events.forEach(([name, handler]) => wsService.off(name, handler)))
}

/** Functions of our own: two components may hand in the same one, and one of them may go before the other. */
function listenersFor(name: HeardEventName, handler: LiveEventHandler): [EventName, LiveEventHandler][] {
  const secondName = (SECOND_NAMES as Partial<Record<EventName, EventName>>)[name]
  if (!secondName) return [[name, payload => handler(payload)]]
  let last = { name: '', news: '', at: 0 }
  return [name, secondName].map(name => [
    name,
    payload => {
      const told = { name, news: JSON.stringify(payload), at: performance.now() }
      const isEcho = told.name !== last.name && told.news === last.news && told.at - last.at < ECHO_MS
      last = told
      if (!isEcho) handler(payload)
    },
  ])
}

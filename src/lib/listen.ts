import { onScopeDispose } from 'vue'

type Events<Target> = Target extends Window
  ? WindowEventMap
  : Target extends Document
    ? DocumentEventMap
    : Target extends HTMLElement
      ? HTMLElementEventMap
      : HandledEvents<Target>

/** The events of any other target, as its `on…` properties tell them. */
type HandledEvents<Target> = {
  [Handler in keyof Target as Handler extends `on${infer Name}` ? Name : never]: Target[Handler] extends
    ((event: infer Given) => unknown) | null
    ? Given
    : Event
}

/**
 * Adds an event listener, which ends with the scope that it is made in, such as a component's. Outside of any it
 * lasts. Returns its end, for whoever has heard enough before that.
 */
export function listen<Target extends EventTarget, Name extends string>(
  target: Target,
  name: Name,
  handler: (event: Name extends keyof Events<Target> ? Events<Target>[Name] : CustomEvent<unknown>) => void,
  options?: AddEventListenerOptions,
): () => void {
  const listener = handler as EventListener
  target.addEventListener(name, listener, options)
  const end = () => target.removeEventListener(name, listener, options)
  onScopeDispose(end, true)
  return end
}

/** Ends a phone plugin's listener with the scope, even if its handle arrives only after that. Returns its end, too. */
export function endListenerWithScope(listening: Promise<{ remove(): unknown }>): () => void {
  const handle = listening.catch(() => undefined)
  const end = async () => void (await handle)?.remove()
  onScopeDispose(end, true)
  return end
}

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

/** Adds an event listener and returns its removal. */
export function listen<Target extends EventTarget, Name extends string>(
  target: Target,
  name: Name,
  handler: (event: Name extends keyof Events<Target> ? Events<Target>[Name] : CustomEvent<unknown>) => void,
  options?: AddEventListenerOptions,
): () => void {
  const listener = handler as EventListener
  target.addEventListener(name, listener, options)
  return () => target.removeEventListener(name, listener, options)
}

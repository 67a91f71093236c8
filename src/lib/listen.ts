type Events<Target> = Target extends Window
  ? WindowEventMap
  : Target extends Document
    ? DocumentEventMap
    : Target extends MediaQueryList
      ? MediaQueryListEventMap
      : Target extends HTMLElement
        ? HTMLElementEventMap
        : Record<string, Event>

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

import type { Lifetime } from '@/lib/createLifetime'

/** Wraps an event handler: nobody else would learn of an error in it, so it ends the talk. */
export const endTalkOnError =
  <Event>(talk: Lifetime, handle: (event: Event) => void) =>
  (event: Event) => {
    try {
      handle(event)
    } catch (reason) {
      talk.end(reason)
    }
  }

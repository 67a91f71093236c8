import type { Lifetime } from '@/lib/createLifetime'

/** What fails while an event is handled has nobody else to tell: it ends the talk. */
export const endTalkOnError =
  <Event>(talk: Lifetime, handle: (event: Event) => void) =>
  (event: Event) => {
    try {
      handle(event)
    } catch (reason) {
      talk.end(reason)
    }
  }

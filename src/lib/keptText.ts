import { effectScope, ref, watch, type Ref } from 'vue'
import { sessionStore } from './safeStorage'

const texts = new Map<string, Ref<string>>()

/** What somebody is writing. It waits there while they look at other things, and outlives a reload of the tab. */
export function keptText(place: string): Ref<string> {
  const text = texts.get(place) ?? ref(sessionStore.read(place) ?? '')
  if (!texts.has(place)) {
    const keep = (written: string) =>
      written ? sessionStore.write(place, written) : sessionStore.remove(place)
    effectScope(true).run(() => watch(text, keep))
    texts.set(place, text)
  }
  return text
}

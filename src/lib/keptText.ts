import { effectScope, ref, watch, type Ref } from 'vue'
import { isNativeShell } from './nativeShell'
import { localStore, sessionStore } from './safeStorage'

const texts = new Map<string, Ref<string>>()

/** On the home screen of a phone there is no tab to come back to. */
const isApplication = () =>
  isNativeShell() || window.matchMedia?.('(display-mode: standalone) and (pointer: coarse)').matches

/**
 * What somebody is writing. It waits there while they look at other things, and outlives a reload of the tab. A phone may
 * end its application whenever another one needs its memory, as the camera does.
 */
export function keptText(place: string): Ref<string> {
  const store = isApplication() ? localStore : sessionStore
  const text = texts.get(place) ?? ref(store.read(place) ?? '')
  if (!texts.has(place)) {
    const keep = (written: string) => (written ? store.write(place, written) : store.remove(place))
    effectScope(true).run(() => watch(text, keep))
    texts.set(place, text)
  }
  return text
}

import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { isCriticalSessionActive } from '../updates/criticalSession'
import { checkPageReachable } from './checkPageReachable'

const LOOK_AGAIN_MS = 2000
const TYPED = 'textarea, input:not([type="checkbox"], [type="radio"], [type="range"], [type="hidden"])'

/** Whether something is written, in a form whose fields aren't always there. */
type Draft = () => boolean
const drafts = new Set<Draft>()

/** Keeps what such a form holds from being lost by a reload. */
export function protectDraft(isWritten: Draft) {
  drafts.add(isWritten)
  onScopeDispose(() => drafts.delete(isWritten), true)
}

/** The last text that somebody has typed into each field. The application fills fields without a word. */
const typed = new WeakMap<EventTarget, string>()
/** A field may go while somebody chooses a place on the map, and another brings its text back. */
const texts = new Set<string>()
listen(
  document,
  'input',
  ({ target }) => {
    const { value, type } = target as HTMLInputElement
    texts.delete(typed.get(target!) ?? '')
    typed.set(target!, value)
    if (type !== 'password') texts.add(value)
  },
  { capture: true },
)
/** A field for files is there only while somebody chooses one, or takes a photo that nothing else may keep. */
const isTypedIn = (field: HTMLInputElement) =>
  field.type === 'file' ||
  (field.value !== field.defaultValue && (typed.has(field) || texts.has(field.value)))

/** Whether a reload would cost what somebody has typed and not sent. */
export const isTyping = () =>
  [...drafts].some(isWritten => isWritten()) ||
  [...document.querySelectorAll<HTMLInputElement>(TYPED)].some(isTypedIn)

/** Whether a reload would tear somebody from a call, or from what they have typed. */
export const isBusy = () => isCriticalSessionActive() || isTyping()

/**
 * For every reload that nobody has asked for: it comes when it costs neither what somebody does nor, on a dead line,
 * the page itself.
 */
export async function whenHarmless(reload: () => unknown, isInTheWay = isBusy) {
  while (isInTheWay() || !(await checkPageReachable()) || isInTheWay()) await pause(LOOK_AGAIN_MS)
  reload()
}

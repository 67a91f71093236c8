import { onScopeDispose } from 'vue'
import { pause } from '@/lib/pause'
import { isCriticalSessionActive } from '../updates/criticalSession'
import { canReload } from './canReload'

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

/** What stands in a field that nobody has seen yet is the form's own proposal. */
const isFilledIn = (field: HTMLInputElement) =>
  field.value !== field.defaultValue && field.getClientRects().length > 0

/** Whether a reload would cost what somebody has typed and not sent. */
export const isTyping = () =>
  [...drafts].some(isWritten => isWritten()) ||
  [...document.querySelectorAll<HTMLInputElement>(TYPED)].some(isFilledIn)

/** Whether a reload would tear somebody from a call, or from what they have typed. */
export const isBusy = () => isCriticalSessionActive() || isTyping()

/**
 * For every reload that nobody has asked for: it comes when it costs neither what somebody does nor, on a dead line,
 * the page itself.
 */
export async function whenHarmless(reload: () => unknown, isInTheWay = isBusy) {
  while (isInTheWay() || !(await canReload()) || isInTheWay()) await pause(LOOK_AGAIN_MS)
  reload()
}

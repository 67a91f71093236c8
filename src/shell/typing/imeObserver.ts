import { effectScope, onScopeDispose, type EffectScope, type ObjectDirective } from 'vue'
import { listen } from '@/lib/listen'
import { watchTappedCaret } from './middleCaret'
import { readSelection, withSelectionReplaced, type TextField } from './textField'

export const IME_SYNC_EVENT = 'android-ime-sync'

export interface ImeSyncDetail {
  /** The text as the person sees it. */
  value: string
  /** A word is still being composed, and may change as a whole. */
  composing: boolean
  /** "dom": the field holds the text. "projection": it will in a moment. "commit": the text is settled. */
  source: 'dom' | 'projection' | 'commit'
  /** The event that brought it, or "poll…" when the keyboard has changed the field without one. */
  origin: string
}

/**
 * Tells of everything that is typed into a field, also while a word is composed, as `android-ime-sync`. It ends with
 * the scope that it is called in.
 */
export function dispatchImeSyncEvents(field: TextField) {
  let isComposing = false
  let lastSeen = field.value
  let polling = 0
  const caret = watchTappedCaret(field)

  const dispatch = (detail: ImeSyncDetail) => field.dispatchEvent(new CustomEvent(IME_SYNC_EVENT, { detail }))

  function tell(origin: string, isSettled = !field.value) {
    const { value } = field
    lastSeen = value
    if (isSettled) isComposing = false
    dispatch({ value, composing: isComposing, source: isSettled ? 'commit' : 'dom', origin })
  }

  /** The browser has selected the word so far, and will replace it. */
  function foretell({ type, data }: InputEvent | CompositionEvent) {
    isComposing = true
    const value = data === null ? field.value : withSelectionReplaced(readSelection(field), data)
    dispatch({ value, composing: true, source: 'projection', origin: type })
  }

  function poll() {
    polling = requestAnimationFrame(poll)
    if (field.value !== lastSeen) tell(caret.repair() ? 'poll-middle-caret-repair' : 'poll')
  }

  listen(field, 'focus', () => {
    cancelAnimationFrame(polling)
    lastSeen = field.value
    polling = requestAnimationFrame(poll)
  })
  listen(field, 'beforeinput', event => {
    caret.forget()
    if (event.isComposing || event.inputType === 'insertCompositionText') foretell(event)
  })
  listen(field, 'input', () => {
    caret.forget()
    tell('input')
  })
  listen(field, 'compositionstart', () => {
    isComposing = true
    tell('compositionstart', false)
  })
  listen(field, 'compositionupdate', foretell)
  listen(field, 'compositionend', () => tell('compositionend', true))
  listen(field, 'blur', () => {
    cancelAnimationFrame(polling)
    caret.forget()
    tell('blur', true)
  })
  onScopeDispose(() => cancelAnimationFrame(polling))
}

const observed = new WeakMap<TextField, EffectScope>()

/** For message fields, which take `android-ime-sync` themselves. */
export const vAndroidImeObserver: ObjectDirective<TextField> = {
  mounted(field) {
    const scope = effectScope(true)
    scope.run(() => dispatchImeSyncEvents(field))
    observed.set(field, scope)
  },
  beforeUnmount: field => observed.get(field)?.stop(),
}

import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { devicePlatform } from '@/lib/nativeShell'
import { readSelection, withSelectionReplaced, type TextField, type TextSelection } from './textField'

/**
 * The text and caret as they should be when a keyboard has typed or deleted one character at the end of the text,
 * although the caret stood in the middle. Null when the edit was right.
 */
export function repairMiddleCaretEdit(before: TextSelection, after: TextSelection): TextSelection | null {
  if (isAtEnd(before) || !isAtEnd(after)) return null
  const { value, start, end } = before

  const added = lastCharacter(after.value)
  if (added && after.value === value + added)
    return withCaret(withSelectionReplaced(before, added), start + added.length)

  if (!value || value !== after.value + lastCharacter(value)) return null
  if (start !== end) return withCaret(withSelectionReplaced(before, ''), start)
  const caret = start - lastCharacter(value.slice(0, start)).length
  return start > 0 ? withCaret(withSelectionReplaced({ value, start: caret, end }, ''), caret) : null
}

const isAtEnd = ({ value, start, end }: TextSelection) => start === end && end === value.length
const withCaret = (value: string, caret: number): TextSelection => ({ value, start: caret, end: caret })
/** An emoji is one character, though it takes up two places. */
const lastCharacter = (text: string) => [...text].at(-1) ?? ''

/** Remembers where a tap has put the caret, because the next edit of some Android keyboards misses it. */
export function watchTappedCaret(field: TextField) {
  let pressed: TextSelection | null = null
  let tapped: TextSelection | null = null
  let frame = 0

  function forget() {
    cancelAnimationFrame(frame)
    pressed = tapped = null
  }
  function press() {
    forget()
    pressed = readSelection(field)
  }
  function release() {
    cancelAnimationFrame(frame)
    // The caret follows the finger a little later.
    frame = requestAnimationFrame(() => (frame = requestAnimationFrame(findCaret)))
  }
  function findCaret() {
    const now = readSelection(field)
    const hasMoved = now.start !== pressed?.start || now.end !== pressed.end
    if (now.value === pressed?.value && hasMoved && document.activeElement === field) tapped = now
    pressed = null
  }

  if (devicePlatform() === 'android') {
    for (const name of ['pointerdown', 'touchstart', 'mousedown'] as const) listen(field, name, press)
    for (const name of ['pointerup', 'touchend', 'mouseup', 'click'] as const) listen(field, name, release)
  }
  onScopeDispose(forget)

  return {
    forget,
    /** Puts right what has been typed since; whether there was anything to put right. */
    repair(): boolean {
      const repaired = tapped && repairMiddleCaretEdit(tapped, readSelection(field))
      forget()
      if (!repaired) return false
      field.value = repaired.value
      field.setSelectionRange(repaired.start, repaired.end)
      tapped = repaired
      return true
    },
  }
}

import type { TextField } from './textField'
import { isAndroid } from './vAndroidImeModel'

/** Replaces the text of a field, together with the word that is being composed there. */
export function setAndroidInputValue(field: TextField, value: unknown = ''): string {
  const text = typeof value === 'string' ? value : ''
  field.composing = false
  field.value = text
  return text
}

/**
 * What the person has written. While a word is composed, the text that is bound to the field lags behind it; in a
 * field that nobody is typing into, the bound text is the newer one.
 */
export async function readAndroidInputValue(
  field: TextField | null | undefined,
  boundText: string | null = null,
): Promise<string> {
  await Promise.resolve()
  const isTypedInto = field && document.activeElement === field
  return ((isTypedInto ? null : boundText) ?? field?.value ?? '').trim()
}

/**
 * Enter sends; with Shift it begins a line, and while a word is composed it belongs to the keyboard. Not to those of
 * Android: they compose the last word until the very key that sends it.
 */
export function shouldSubmitOnEnter(event: KeyboardEvent): boolean {
  const isComposing = event.isComposing || (event.target as TextField | null)?.composing
  const isForKeyboard = event.keyCode === 229 || (isComposing && !isAndroid())
  if (event.key !== 'Enter' || event.shiftKey || isForKeyboard) return false
  event.preventDefault()
  return true
}

export const COMPOSER_AUTOSIZE_BOUNDS = { min: 44, max: 144 }

/** Lets a text area grow with its text. */
export function autosizeTextarea(
  textarea: HTMLTextAreaElement | null | undefined,
  { min = 0, max = COMPOSER_AUTOSIZE_BOUNDS.max }: { min?: number; max?: number } = {},
) {
  if (!textarea) return null
  const ownMax = /^([\d.]+)px$/.exec(getComputedStyle(textarea).maxHeight)?.[1]
  const most = Math.min(Math.max(min, max), Number(ownMax ?? Infinity))

  // While it is measured its surroundings keep their size, or a list beside them would scroll.
  const surroundings = textarea.parentElement!
  surroundings.style.height = `${surroundings.offsetHeight}px`
  textarea.style.height = 'auto'
  const content = textarea.scrollHeight
  const height = Math.min(Math.max(min, content), most)
  const overflowing = content > most
  textarea.style.height = `${height}px`
  surroundings.style.height = ''
  textarea.style.overflowY = overflowing ? 'auto' : 'hidden'
  if (!overflowing) textarea.scrollTop = 0
  return { height, overflowing }
}

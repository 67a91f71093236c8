import { withDeadline } from './withDeadline'

/** Some clipboards never answer. */
const PATIENCE_MS = 800

/** Whether the text is in the clipboard now. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await withDeadline(PATIENCE_MS, () => navigator.clipboard.writeText(text))
    return true
  } catch {
    return copySelection(text)
  }
}

/** Pages without encryption have no other way. */
function copySelection(text: string): boolean {
  const focused = document.activeElement as HTMLElement | null
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.position = 'fixed'
  document.body.append(field)
  field.select()
  try {
    return document.execCommand('copy')
  } catch {
    return false
  } finally {
    field.remove()
    focused?.focus({ preventScroll: true })
  }
}

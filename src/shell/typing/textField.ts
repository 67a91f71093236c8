/** `composing` is kept by `v-model`: it hears nothing until the word is complete. */
export type TextField = (HTMLInputElement | HTMLTextAreaElement) & { composing?: boolean }

/** A text, and what of it is selected. */
export interface TextSelection {
  value: string
  start: number
  end: number
}

/** Some fields, such as those for e-mail addresses, don't tell their selection: then it is the end of the text. */
export function readSelection({ value, selectionStart, selectionEnd }: TextField): TextSelection {
  const start = selectionStart ?? value.length
  return { value, start, end: selectionEnd ?? start }
}

export const withSelectionReplaced = ({ value, start, end }: TextSelection, text: string) =>
  value.slice(0, start) + text + value.slice(end)

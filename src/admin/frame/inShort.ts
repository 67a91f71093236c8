import { withoutBidiControls } from '@/lib/withoutBidiControls'

/** Enough of an id to tell it from others. A joiner keeps it in one line. */
export const shortId = (id: string) => (id.length > 12 ? `${id.slice(0, 8)}…\u2060${id.slice(-4)}` : id)

const LONGEST = 90

/** What people have written at any length, within a sentence of ours. */
export function truncateText(text: string): string {
  const letters = [...text]
  return letters.length > LONGEST ? `${letters.slice(0, LONGEST - 3).join('')}…` : text
}

/** What people have typed, such as their name, fit for a line with words of ours and for a row among others. */
export const truncateUserText = (name: string) => truncateText(withoutBidiControls(name).trim())

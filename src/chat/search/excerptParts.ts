/** How much stands before the first find; with more, it might be below the two lines that are shown. */
const BEFORE = 40

/** A text in pieces, every second of which is what was looked for; from shortly before the first of those. */
export function excerptParts(text: string, query: string): string[] {
  const sought = query.trim().replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
  const [before = '', ...rest] = sought ? text.split(new RegExp(`(${sought})`, 'i')) : [text]
  const isFar = rest.length > 0 && before.length > 2 * BEFORE
  return [isFar ? `…${before.slice(-BEFORE)}` : before, ...rest]
}

/** A web address in a text, from `start` to `end`. */
export interface Link {
  start: number
  end: number
  url: string
}

const ADDRESS = /https?:\/\/[^\s<>"{}|\\^`[\]]+/gi
const PREVIEWS = 2

const count = (text: string, part: string) => text.split(part).length - 1

/** How much at the end of an address is the sentence's: a full stop, a bracket, a mark that was opened before it. */
function foreignEnd(address: string, before: string): number {
  const [end = ''] = address.match(/[.,;:!?]+$|\)$|\*+$|_+$|~+$/) ?? []
  if (/^[.,;:!?]/.test(end)) return end.length
  if (end === ')') return count(address, ')') > count(address, '(') ? 1 : 0
  return end && count(before, end) % 2 ? end.length : 0
}

export function findLinks(text: string): Link[] {
  return [...text.matchAll(ADDRESS)].map(({ 0: address, index: start }) => {
    const before = text.slice(text.lastIndexOf('\n', start) + 1, start)
    let url = address
    for (let end; (end = foreignEnd(url, before));) url = url.slice(0, -end)
    return { start, end: start + url.length, url }
  })
}

/** The first addresses in a text, for the cards below it. */
export const extractPreviewLinks = (text: string): string[] =>
  [...new Set(findLinks(text).map(({ url }) => url))].slice(0, PREVIEWS)

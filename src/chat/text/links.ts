import { parseUrl } from '@/lib/parseUrl'

/** A web address in a text, from `start` to `end`. */
interface Link {
  start: number
  end: number
  url: string
}

/** It ends before an emoji, which people add without a blank, and before signs that nobody sees. */
const ADDRESS = /https?:\/\/[^\s<>"{}|\\^`[\]\p{Cf}\p{Extended_Pictographic}\p{RI}]+/giu
const PREVIEWS = 2

const count = (text: string, part: string) => text.split(part).length - 1

/** Without the end that is the sentence's: a full stop, a bracket, a mark that was opened before the address. */
function ownPart(address: string, before: string): string {
  let closing = count(address, ')') - count(address, '(')
  let end = address.length
  while (end > 0) {
    const last = address[end - 1]!
    if ('.,;:!?…»”'.includes(last)) end--
    else if (last === ')' && closing-- > 0) end--
    else if ('*_~'.includes(last)) {
      let start = end
      while (address[start - 1] === last) start--
      if (count(before, address.slice(start, end)) % 2 === 0) break
      end = start
    } else break
  }
  return address.slice(0, end)
}

export function findLinks(text: string): Link[] {
  return [...text.matchAll(ADDRESS)].flatMap(({ 0: address, index: start }) => {
    const url = ownPart(address, text.slice(text.lastIndexOf('\n', start) + 1, start))
    // "https://…" leads nowhere.
    return parseUrl(url) ? [{ start, end: start + url.length, url }] : []
  })
}

/** The first addresses in a text, for the cards below it. */
export const extractPreviewLinks = (text: string): string[] =>
  [...new Set(findLinks(text).map(({ url }) => url))].slice(0, PREVIEWS)

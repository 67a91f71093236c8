import { parseUrl } from '@/lib/parseUrl'
import { settings } from '@/settings'
import type { Article } from '../articleContract'

/* What is written in an article beside its words. Nothing of it is ever markup. */

const SOURCE = /(?:^|\n\n)Источник: ([^\n]{1,100}) — (https:\/\/\S{1,2048})$/u

/** The text, and where it comes from if its last line says so. */
export function splitSource(content: string) {
  const line = SOURCE.exec(content)
  const href = line && readAddress(line[2]!)
  if (!href) return { body: content, source: null }
  return { body: content.slice(0, line.index).trimEnd(), source: { name: line[1]!, href } }
}

const VOTES = [
  {
    host: settings.telegramHost,
    name: 'openPoll',
    line: /(?:^|\n)Голосование проходит в Telegram-канале Kivrel: (https:\/\/([^/\s]+)\/(?:\w{5,32}|c\/[1-9]\d{0,15})\/[1-9]\d{0,15})$/,
  },
  {
    host: parseUrl(settings.links.vk)?.host,
    name: 'openVkPoll',
    line: /(?:^|\n)Голосование проходит в сообществе Kivrel во ВКонтакте: (https:\/\/([^/\s]+)\/wall-[1-9]\d{0,18}_[1-9]\d{0,18})$/,
  },
] as const

/** Where people vote on what a project article asks, and the name of the text that says so. */
export function voteLink({ category, content }: Pick<Article, 'category' | 'content'>) {
  if (category !== 'project') return null
  for (const { host, name, line } of VOTES) {
    const [, href, at] = line.exec(content) ?? []
    if (href && at === host) return { href, name }
  }
  return null
}

interface Segment {
  text: string
  /** Only links have one. */
  href?: string
}

const MOST_LINKS = 512
const LONGEST_ADDRESS = 2048
const LONGEST_LABEL = 300

/** Splits a text into plain parts and links: bare addresses, and those written as `[label](address)`. */
export function linkify(text: string): Segment[] {
  const segments: Segment[] = []
  const start = /\[|https?:\/\//gi
  let [plainFrom, links] = [0, 0]
  const addPlain = (to: number) => {
    if (to > plainFrom) segments.push({ text: text.slice(plainFrom, to) })
  }

  for (let found; links < MOST_LINKS && (found = start.exec(text));) {
    const at = found.index
    const candidate = found[0] === '[' ? writtenLink(text, at) : bareLink(text, at)
    if (!candidate) continue
    start.lastIndex = candidate.end
    if (!candidate.href) continue
    addPlain(at)
    segments.push({ text: candidate.label, href: candidate.href })
    plainFrom = candidate.end
    links++
  }
  addPlain(text.length)
  return segments
}

interface Candidate {
  label: string
  /** Without an address to go to, all until `end` is plain. */
  href: string | null
  end: number
}

function writtenLink(text: string, at: number): Candidate | undefined {
  const close = text.slice(at + 1, at + 2 + LONGEST_LABEL).indexOf(']') + at + 1
  const label = text.slice(at + 1, close)
  if (!label || text[close + 1] !== '(') return

  const from = close + 2
  const last = Math.min(text.length, from + LONGEST_ADDRESS + 2)
  let end = from
  for (let depth = 1; end < last; end++) {
    if (text[end] === '(') depth++
    if (text[end] === ')' && --depth === 0) break
  }
  if (end === last) return { label, href: null, end }
  const isLabel = label.trim() !== '' && !/[\r\n]/.test(label)
  return { label, href: isLabel ? readAddress(text.slice(from, end)) : null, end: end + 1 }
}

function bareLink(text: string, at: number): Candidate | undefined {
  if (at > 0 && !/[\s([{]/.test(text[at - 1]!)) return
  const run = /[^\s<>"'`]*/y
  run.lastIndex = at
  const [written] = run.exec(text)!
  const label = withoutTail(written)
  const href = readAddress(label)
  return { label, href, end: at + (href ? label : written).length }
}

/** What follows an address belongs to the sentence: its full stop, and brackets that were opened before. */
function withoutTail(run: string) {
  let address = run.replace(/[.,;:!?»。]+$/, '')
  for (const [open, close] of ['()', '[]', '{}'] as const) {
    const count = (bracket: string | undefined) => address.split(bracket!).length - 1
    while (address.endsWith(close!) && count(close) > count(open)) address = address.slice(0, -1)
  }
  return address
}

/** The address as browsers read it, or null for anything that a link must not lead to. */
function readAddress(text: string): string | null {
  const hidesSomething = /[\0-\x20\x7f\\]|%(?:[01][\da-f]|7f)/i.test(text)
  if (hidesSomething || text.length > LONGEST_ADDRESS || !/^https?:\/\//i.test(text)) return null
  const url = parseUrl(text)
  return url?.hostname && !url.username && !url.password ? url.href : null
}

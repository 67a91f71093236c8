import { dateLocale, defineTexts } from '@/lib/texts'
import { lastSeenBucket } from './userPresenceCore'

const t = defineTexts('chat', {
  lastSeenNow: ['был(а) только что', 'last seen just now'],
  lastSeenValue: ['был(а) {time}', 'last seen {time}'],
  lastSeenLongAgo: ['был(а) давно', 'last seen a long time ago'],
  visitNow: ['был(а) в этом чате только что', 'was in this chat just now'],
  visitValue: ['был(а) в этом чате {time}', 'was in this chat {time}'],
  visitLongAgo: ['был(а) в этом чате давно', 'was in this chat a long time ago'],
})

const WORDS = { justNow: 'Now', relative: 'Value', longAgo: 'LongAgo' } as const

/** When somebody was last here, or has last looked into the chat. */
export function lastSeenText(time: unknown, now: number, where: 'lastSeen' | 'visit' = 'lastSeen'): string {
  const seen = lastSeenBucket(time, now)
  const text = `${where}${WORDS[seen.kind]}` as const
  if (seen.kind !== 'relative') return t(text)
  return t(text, { time: new Intl.RelativeTimeFormat(dateLocale()).format(seen.value, seen.unit) })
}

import { codedError } from '@/lib/codedError'
import type { AdminChatMessage } from '../chatReplies'

/** Longer chats lose their oldest messages. */
const MOST_PAGES = 50

/** Nothing is left of what was to be kept: an empty file would look like success. */
export const CHAT_EMPTIED = 'ADMIN_CHAT_EMPTIED'

interface Page {
  rows: AdminChatMessage[]
  pages: number
  total: number
}
export interface Transcript {
  /** The oldest first. */
  messages: AdminChatMessage[]
  isCut: boolean
}

/** Reads a whole chat, whose first page is the newest, while people go on writing and deleting in it. */
export async function fetchTranscript(fetchPage: (page: number) => Promise<Page>): Promise<Transcript> {
  let read: Page[] = []
  let last: Page
  do {
    last = await fetchPage(read.length + 1)
    // What was deleted has moved the rest up, past the beginning of this page: only from the first one on is all there.
    const hasShrunk = last.total < (read.at(-1)?.total ?? 0)
    if (hasShrunk && !last.total) throw codedError(CHAT_EMPTIED)
    read = hasShrunk ? [] : [...read, last]
  } while (!read.length || read.length < Math.min(last.pages, MOST_PAGES))

  // What was written has moved the rest down, so that some of it came twice.
  const byId = new Map(read.reverse().flatMap(({ rows }) => rows.map(row => [row.id, row])))
  const messages = [...byId.values()].sort((one, other) => timeOf(one) - timeOf(other))
  return { messages, isCut: last.pages > MOST_PAGES }
}

const timeOf = ({ created_at }: AdminChatMessage) => Date.parse(created_at ?? '') || 0

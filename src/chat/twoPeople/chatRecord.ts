import { asRecord, parseJson } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted, readReplyContent } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import { getChatById, getChats, updateChat } from '@/server/device/chatCache'
import { logger } from '@/server/logger'

/** Where a chat of two is to be found: by its request or by itself. Notifications may take one for the other. */
export interface ChatAddress {
  requestId?: string
  chatId?: string
}

type ChatRecord = Record<string, unknown>

/** What the service knows of the chat. The id that was taken for a request's may be that of the chat itself. */
export async function fetchChatRecord({ requestId, chatId }: ChatAddress, run: Run): Promise<ChatRecord> {
  if (requestId) {
    try {
      const record = readReplyContent(await apiService.getChatByRequest(requestId, run))
      if (record.id) return record
    } catch (error) {
      if (statusOf(error) !== 404) throw error
    }
  }
  const id = chatId ?? requestId!
  const { chat, otherUser, messages } = accepted(await apiService.getDirectChat(id, run))
  return { messages, ...asRecord(chat), otherUser, id }
}

/** What the device knows of the chat, from the last time it was open or from a list. */
export async function findKeptChat({ requestId, chatId }: ChatAddress): Promise<ChatRecord | undefined> {
  try {
    const isAbout = (chat: ChatRecord) => asRecord(chat.helpRequest).id === requestId
    const ofRequest = requestId && (await getChats('request')).find(isAbout)
    return ofRequest || (await getChatById(chatId ?? requestId!))
  } catch (error) {
    logger.warn('A kept chat could not be read:', error)
  }
}

/** So that the chat opens without a connection, too; the lists keep theirs in the same form. */
export function keepChat(chat: { id: string } & ChatRecord) {
  const type = chat.helpRequest ? 'request' : 'direct'
  updateChat({ ...chat, type }).catch(error => logger.warn('A chat could not be kept:', error))
}

/** Whether the signed-in person has pinned or muted the chat; undefined where the record doesn't mention it. */
export function readMarks(record: ChatRecord, me: string) {
  const mark = (marked: unknown, people: unknown) => {
    if (typeof marked === 'boolean') return marked
    if (people === undefined) return undefined
    const ids = typeof people === 'string' ? parseJson(people) : people
    return Array.isArray(ids) && ids.map(String).includes(me)
  }
  return {
    isPinned: mark(record.isPinned, record.pinned_by),
    isMuted: mark(record.isMuted, record.muted_by),
  }
}

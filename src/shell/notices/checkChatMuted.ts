import { asRecord } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'

/** Nobody waits longer to be told of a message. */
const inTime = <T>(work: (signal: AbortSignal) => Promise<T>) => withDeadline(1500, work)
/** So long a chat that was muted on another device may still sound here: on a bad line a list costs more than a sound. */
const KNOWN_MS = 60_000

/**
 * Whether the person wants to hear nothing of a chat. The device knows it from the lists of chats; when it has none, or
 * an old one, the chat may have been muted elsewhere. People would rather hear of a message than miss it.
 */
export async function checkChatMuted(
  chatId: string | undefined,
  kind: 'request' | 'direct',
): Promise<boolean> {
  if (!chatId) return false
  try {
    const { getChatById, isCacheStale, saveChats } = await import('@/server/device/chatCache')
    const fetchChats = kind === 'request' ? apiService.getMyChats : apiService.getDirectChats
    async function renew(signal: AbortSignal) {
      const chats = readReplyList(await fetchChats({ signal }))
      if (chats) await saveChats(chats.map(asRecord), kind)
    }
    // A page that sleeps may hold the device's database, too.
    if (await inTime(() => isCacheStale(kind, KNOWN_MS))) await inTime(renew).catch(() => {})
    return Boolean((await inTime(() => getChatById(String(chatId))))?.isMuted)
  } catch {
    return false
  }
}

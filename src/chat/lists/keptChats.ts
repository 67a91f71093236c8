import { getChats, saveChats, type CachedChat, type ChatType } from '@/server/device/chatCache'
import type { Kept } from '@/shell/loading/useOwnList'

/** The chats of a kind as the device keeps them, for lists that know more or less of each. */
export const keptChats = <Row extends { id: string }>(
  kind: ChatType,
  readRows: (chats: CachedChat[]) => Row[],
): Kept<Row> => ({
  read: async () => readRows(await getChats(kind)),
  write: rows => saveChats(rows, kind),
})

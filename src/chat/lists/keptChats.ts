import { useOwnerId } from '@/accounts/header/keptForAccount'
import { getChats, saveChats, type CachedChat, type ChatType } from '@/server/device/chatCache'
import type { Kept } from '@/shell/loading/useOwnList'
import { forgetChat } from '../conversation/forgetChat'

/** The chats of a kind as the device keeps them, for lists that know more or less of each. */
export const keptChats = <Row extends { id: string }>(
  kind: ChatType,
  readRows: (chats: CachedChat[]) => Row[],
): Kept<Row> => ({
  read: async () => readRows(await getChats(kind)),
  async write(rows) {
    const gone = await saveChats(rows, kind)
    // A chat of two that is missing comes back with its next message; out of a city's room the person has gone.
    if (kind === 'city') await Promise.all(gone.map(forgetRoom))
  },
})

async function forgetRoom(cityChatId: string) {
  const ownerUserId = useOwnerId().value
  if (ownerUserId) await forgetChat({ ownerUserId, chatType: 'city', cityChatId })
}

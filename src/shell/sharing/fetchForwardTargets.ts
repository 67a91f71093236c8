import { apiService } from '@/server/api/apiService'
import { otherRooms } from '../root/otherRooms'
import { buildForwardTargets, type ChatKind } from './forwardTargets'

/** The chats to choose from, without the one that something comes from. One of the two lists is better than none. */
export async function fetchForwardTargets(source?: {
  sourceKind: ChatKind
  sourceChatId: string
  /** Of a direct chat, the other one in it. */
  sourceParticipantId?: string
}) {
  const [targetsResponse, friends] = await Promise.all([
    apiService.getForwardTargets().catch(() => null),
    fetchFriends().catch(() => null),
  ])
  return {
    targets: buildForwardTargets({ targetsResponse, friends, ...source }),
    hasChats: Boolean(targetsResponse),
    isWhole: Boolean(targetsResponse && friends),
  }
}
const fetchFriends = async () => (await otherRooms.friends()).fetchFriends()

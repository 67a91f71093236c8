import { apiService } from '@/server/api/apiService'
import { readFriends } from './friendsContract'
import { FriendsContract } from './strictLists'

/** The friends of the signed-in person, to choose from. Strict refuses a list in which somebody is missing. */
export const fetchFriends = async (options?: { signal?: AbortSignal }, { isStrict = false } = {}) => {
  const reply = await apiService.getFriends(options)
  return isStrict ? FriendsContract.read(reply) : readFriends(reply)
}

import { apiService } from '@/server/api/apiService'
import { Friends } from './friendsContract'

/** The friends of the signed-in person, to choose from. */
export const fetchFriends = async (options?: { signal?: AbortSignal }) =>
  Friends.read(await apiService.getFriends(options))

import { body, keyed, noRetry, query, type Abortable } from '../requestOptions'
import { DELETE, GET, POST, PUT } from '../send'

export const friendsApi = {
  getFriends: (options?: Abortable) => GET`/friends`(options),
  getPendingFriendRequests: (options?: Abortable) => GET`/friends/requests/pending`(options),
  getSentFriendRequests: (options?: Abortable) => GET`/friends/requests/sent`(options),
  searchUsersForFriends: (text: string, options?: Abortable) =>
    GET`/friends/search`(query({ query: text }), options),
  sendFriendRequest: (friendId: string, message: string | null = null, options?: Abortable) =>
    POST`/friends/request`(body({ friend_id: friendId, message }), options),
  acceptFriendRequest: (id: string) => POST`/friends/${id}/accept`(),
  rejectFriendRequest: (id: string) => POST`/friends/${id}/reject`(),
  removeFriend: (id: string) => DELETE`/friends/${id}`(),
  setFriendGroup: (id: string, group: string | null) =>
    PUT`/friends/${id}/group`(body({ group_name: group })),
  getFriendshipStats: (friendId: string, options?: Abortable) => GET`/friends/${friendId}/stats`(options),
  getBlockedUsers: (options?: Abortable) => GET`/friends/blocked`(options),
  blockUser: (userId: string) => POST`/friends/${userId}/block`(),
  unblockUser: (userId: string) => POST`/friends/${userId}/unblock`(),
  /** Tells the moderators about somebody. */
  reportUser: (
    report: {
      reported_user_id: string
      reason: string
      comment: string | null
      help_request_id: string | null
    },
    key: string,
  ) => POST`/reports`(body(report), keyed(key), noRetry),

  // Offered by the service, but used by no screen:
  getFriendCount: () => GET`/friends/count`(),
}

import { client, setToken, takeFailedQueueForRevision } from './client'
import { accountApi } from './endpoints/account'
import { assistantApi } from './endpoints/assistant'
import { callsApi } from './endpoints/calls'
import { chatsApi } from './endpoints/chats'
import { conversationsApi } from './endpoints/conversations'
import { friendsApi } from './endpoints/friends'
import { groupChatsApi } from './endpoints/groupChats'
import { helpersApi } from './endpoints/helpers'
import { homeApi } from './endpoints/home'
import { linkPreviewsApi } from './endpoints/linkPreviews'
import { mapApi } from './endpoints/map'
import { notificationsApi } from './endpoints/notifications'
import { paymentsApi } from './endpoints/payments'
import { requestsApi } from './endpoints/requests'
import { supportApi } from './endpoints/support'
import { canReachApi, shouldQueueOffline } from './reachability'
import { isNetworkError } from './requestErrors'

/** The only road to the service. Every call resolves with the body of the reply; contracts check it. */
export const apiService = {
  /** For addresses without a method of their own; build them with `path`. */
  client,
  setToken,
  takeFailedQueueForRevision,
  isNetworkError,
  canReachApi,
  shouldQueueOffline,

  ...accountApi,
  ...assistantApi,
  ...requestsApi,
  ...helpersApi,
  ...mapApi,
  ...homeApi,
  ...callsApi,
  ...chatsApi,
  ...conversationsApi,
  ...groupChatsApi,
  ...friendsApi,
  ...notificationsApi,
  ...paymentsApi,
  ...supportApi,
  ...linkPreviewsApi,
}

import { client, setToken, takeFailedQueueForRevision } from './client'
import { accountEndpoints } from './endpoints/account'
import { assistantEndpoints } from './endpoints/assistant'
import { callEndpoints } from './endpoints/calls'
import { chatEndpoints } from './endpoints/chats'
import { conversationEndpoints } from './endpoints/conversations'
import { friendEndpoints } from './endpoints/friends'
import { groupChatEndpoints } from './endpoints/groupChats'
import { helperEndpoints } from './endpoints/helpers'
import { homeEndpoints } from './endpoints/home'
import { linkPreviewEndpoints } from './endpoints/linkPreviews'
import { mapEndpoints } from './endpoints/map'
import { notificationEndpoints } from './endpoints/notifications'
import { paymentEndpoints } from './endpoints/payments'
import { requestEndpoints } from './endpoints/requests'
import { supportEndpoints } from './endpoints/support'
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

  ...accountEndpoints,
  ...assistantEndpoints,
  ...requestEndpoints,
  ...helperEndpoints,
  ...mapEndpoints,
  ...homeEndpoints,
  ...callEndpoints,
  ...chatEndpoints,
  ...conversationEndpoints,
  ...groupChatEndpoints,
  ...friendEndpoints,
  ...notificationEndpoints,
  ...paymentEndpoints,
  ...supportEndpoints,
  ...linkPreviewEndpoints,
}

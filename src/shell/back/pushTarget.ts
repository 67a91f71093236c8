import { asRecord, parseJson } from '@/lib/unknown'

/** What a push message says, all as texts. The same record reaches the phone's application and the service worker. */
export interface PushMessageData {
  type?: string
  /** Where the service wants it to lead. */
  url?: string
  /** Where it leads when nothing else does. */
  click_action?: string
  /** The help request that it tells of. */
  request_id?: string
  /** The direct chat that it tells of. */
  chat_id?: string
  notification_id?: string
  /** Names its words in the catalog of notifications. */
  message_key?: string
  call_id?: string
  call_type?: string
  caller_id?: string
  caller_name?: string
  caller_avatar?: string
}

/** It arrives as an object or as JSON text; whatever else comes says nothing. */
export const readPushData = (data: unknown) => asRecord(typeof data === 'string' ? parseJson(data) : data)

export const isIncomingCallPush = ({ type }: PushMessageData) => type === 'incoming_call'

/** Longer than any call rings. */
export const CALL_RINGS_MS = 60_000

type Route = (data: PushMessageData) => string | undefined

const toChat: Route = ({ request_id, chat_id }) =>
  request_id ? `/chat/${request_id}` : chat_id && `/direct-chat/${chat_id}`
const toResponses =
  (otherwise: string): Route =>
  ({ request_id }) =>
    request_id ? `/responses/${request_id}` : otherwise
/** The chat says how far the help is, and has the next step. The service may want it otherwise. */
const toHelp: Route = push => push.click_action || toChat(push)
/** The helper is told as well, who doesn't find it among their own. */
const toEndedHelp: Route = push => toChat(push) || '/my-requests'
const to =
  (path: string): Route =>
  () =>
    path

export const PUSH_TYPE_ROUTES = new Map<string | undefined, Route>([
  ['new_message', toChat],
  ['new_request', toResponses('/map')],
  ['help_request_new', toResponses('/map')],
  ['new_response', toResponses('/my-requests')],
  ['help_request_response', toResponses('/my-requests')],
  ['help_request_cancelled', toResponses('/my-requests')],
  ['help_request_completed', toEndedHelp],
  ['rating_request', toEndedHelp],
  ['response_accepted', toChat],
  ['help_request_accepted', toChat],
  ['helper_en_route', toHelp],
  ['helper_nearby', toHelp],
  ['helper_arrived', toHelp],
  ['helper_marked_done', toHelp],
  ['rating_received', to('/profile')],
  ['friend_request', to('/friends')],
  ['friend_accepted', to('/friends')],
  // It doesn't name who calls for help. The list of notifications does.
  ['sos_alert', to('/notifications')],
  // There people read who has called, and call back.
  ['call_missed', to('/notifications')],
  ['incoming_call', to('/notifications')],
])

/** Where a notification leads when somebody presses it. It comes from outside: only the allow-list makes it a path. */
export function targetOfPush(data: PushMessageData): string | undefined {
  const route = PUSH_TYPE_ROUTES.get(data.type)
  return data.url || (route ? route(data) : data.click_action)
}

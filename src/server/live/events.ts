import { asRecord } from '@/lib/unknown'

/* The names of the live events: a new one is a line here. */

/** What the service tells. */
export type ServiceEventName =
  | 'call:accepted'
  | 'call:answer'
  | 'call:ended'
  | 'call:ice-candidate'
  | 'call:incoming'
  | 'call:media-change'
  | 'call:offer'
  | 'call:timeout'
  | 'chat:cleared'
  | 'chat:delivered'
  | 'chat:messageDeleted'
  | 'chat:messageEdited'
  | 'chat:missedMessages'
  | 'chat:newMessage'
  | 'chat:partnerStatus'
  | 'chat:partnerVisit'
  | 'chat:pinnedMessage'
  | 'chat:reaction'
  | 'chat:read'
  | 'chat:readReceipt'
  | 'chat:removed'
  | 'chat:stopTyping'
  | 'chat:typing'
  | 'city_chat:listChanged'
  | 'city_chat:messageDeleted'
  | 'city_chat:messageEdited'
  | 'city_chat:newMessage'
  | 'city_chat:participantsCount'
  | 'city_chat:pinnedMessage'
  | 'city_chat:reaction'
  | 'city_chat:read'
  | 'city_chat:userStoppedTyping'
  | 'city_chat:userTyping'
  | 'friend_offline'
  | 'friend_online'
  | 'friend_request_accepted'
  | 'friend_request_nearby'
  | 'friend_request_received'
  | 'gamification:level_up'
  | 'global_chat:listChanged'
  | 'global_chat:messageDeleted'
  | 'global_chat:messageEdited'
  | 'global_chat:newMessage'
  | 'global_chat:onlineCount'
  | 'global_chat:participantsCount'
  | 'global_chat:pinnedMessage'
  | 'global_chat:reaction'
  | 'global_chat:read'
  | 'global_chat:stopTyping'
  | 'global_chat:typing'
  | 'helper:arrived'
  | 'helper:arrived_self'
  | 'helper:arriving'
  | 'helper:came_online'
  | 'helper:en_route'
  | 'helper:enRoute'
  | 'helper:heartbeat'
  | 'helper:location_update'
  | 'helper:status_changed'
  | 'helper:watching_revoked'
  | 'helper:watching_started'
  | 'helper:went_offline'
  | 'helpers:position_update'
  | 'helpRequest:accepted'
  | 'helpRequest:cancelled'
  | 'helpRequest:completed'
  | 'helpRequest:created'
  | 'helpRequest:expired'
  | 'helpRequest:helperMarkedDone'
  | 'helpRequest:new'
  | 'helpRequest:removed'
  | 'helpRequest:statusChanged'
  | 'map:helper_hidden'
  | 'mapEvent:created'
  | 'mapEvent:deleted'
  | 'mapEvent:voted'
  | 'new_response'
  | 'notification'
  | 'notification:new'
  | 'payment:payer_confirmed'
  | 'payment:receiver_confirmed'
  | 'rating:new'
  | 'request_accepted'
  | 'request_helper:location'
  | 'request:shared'
  | 'response_accepted'
  | 'response_rejected'
  | 'response:accepted'
  | 'response:cancelled'
  | 'response:new'

/** What the client tells or asks the service. */
export type ClientEventName =
  | 'call:media-change'
  | 'chat:getMissedMessages'
  | 'chat:join'
  | 'chat:leave'
  | 'chat:markDelivered'
  | 'chat:markRead'
  | 'chat:sendMessage'
  | 'chat:stopTyping'
  | 'chat:typing'
  | 'city_chat:join'
  | 'city_chat:leave'
  | 'city_chat:markRead'
  | 'city_chat:stopTyping'
  | 'city_chat:typing'
  | 'global_chat:join'
  | 'global_chat:leave'
  | 'global_chat:markRead'
  | 'global_chat:stopTyping'
  | 'global_chat:typing'
  | 'helper:request_location_update'
  | 'helper:start_watching'
  | 'helper:stop_watching'
  | 'location:update'
  | 'map:join'
  | 'map:leave'

/** An event tells fields, or a number alone. */
export type LiveEventPayload = object | number

/** What the service sends, for the socket's type. */
export type ServerToClientEvents = Record<ServiceEventName, (payload: LiveEventPayload) => void>
/** What the client sends. A function sent as the last argument receives the service's answer. */
export type ClientToServerEvents = Record<ClientEventName, (...sent: unknown[]) => void>

/** What the client tells only itself. */
export type LocalEventName = 'notification:new' | 'socket:connected'

export type EventName = ServiceEventName | LocalEventName

/** The service tells these events under either name, or under both. Screens know the first one. */
const SECOND_NAMES = {
  'helper:en_route': 'helper:enRoute',
  new_response: 'response:new',
  response_accepted: 'response:accepted',
} as const satisfies Partial<Record<ServiceEventName, ServiceEventName>>
type SecondName = (typeof SECOND_NAMES)[keyof typeof SECOND_NAMES]
export const secondNameOf = (event: EventName): ServiceEventName | undefined =>
  (SECOND_NAMES as Partial<Record<EventName, SecondName>>)[event]

/** What screens can listen to. */
export type HeardEventName = Exclude<EventName, SecondName>

/** For whoever has to know that a help request is over, and not how it has ended. */
export const createRequestEndHandlers = <Hear>(hear: Hear) => ({
  'helpRequest:completed': hear,
  'helpRequest:cancelled': hear,
  'helpRequest:expired': hear,
})

/** Which help request an event is about, whatever it calls it. The event may also be the request itself. */
export function helpRequestIdOf(event: unknown): string | undefined {
  const told = asRecord(event)
  const { response, message, chat, helpRequest, id } = told
  const named = [told, response, message, chat]
    .map(asRecord)
    .flatMap(record => [record.helpRequestId, record.help_request_id, record.requestId, record.request_id])
  const found = [...named, asRecord(helpRequest).id, id].find(Boolean)
  return found ? String(found) : undefined
}

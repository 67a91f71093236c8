import * as v from 'valibot'
import {
  anyId,
  count,
  defineContract,
  eitherCaseObject,
  lenient,
  lenientList,
  numeric,
  object,
} from '@/lib/defineContract'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { mergedFields, readReplyContent, readReplyList } from '@/server/api/replies'
import { eventKinds, isEventKind } from './eventKinds'
import t from './eventTexts'

const text = lenient(v.string())

/** What somebody has reported on the road. */
const MapEvent = v.pipe(
  eitherCaseObject(
    {
      id: v.string(),
      event_type: v.string(),
      latitude: numeric,
      longitude: numeric,
      address: text,
      description: text,
      custom_name: text,
      custom_icon: text,
      custom_icon_type: text,
      type_info: lenient(object({ label: text })),
      user_id: text,
      reporter_name: text,
      reporter_avatar: text,
      confirmations_count: lenient(count),
      reports_count: lenient(count),
      created_at: text,
      expires_at: text,
      /** Told of one's own. */
      is_active: lenient(v.boolean()),
    },
    { event_type: ['type'], latitude: ['lat'], longitude: ['lon'] },
  ),
  v.transform(({ latitude, longitude, ...event }) => ({ ...event, place: parseLatLon(latitude, longitude) })),
  v.check(({ place }) => Boolean(place)),
  v.transform(event => event as typeof event & { place: LatLon }),
)
export type MapEvent = v.InferOutput<typeof MapEvent>

const EventComment = object({
  id: anyId,
  user_id: text,
  full_name: text,
  avatar_url: text,
  message: v.string(),
  created_at: text,
})
export type EventComment = v.InferOutput<typeof EventComment>

const Events = defineContract('MAP_EVENTS_INVALID', lenientList(MapEvent))
export const readMapEvents = (reply: unknown) => Events.read(readReplyList(reply, 'events') ?? [])

const Event = defineContract('MAP_EVENT_INVALID', MapEvent)
export const readMapEvent = (reply: unknown) => Event.read(readReplyContent(reply, 'event'))

const Comments = defineContract('MAP_EVENT_COMMENTS_INVALID', lenientList(EventComment))
export const readComments = (reply: unknown) => Comments.read(readReplyList(reply, 'comments') ?? [])

/** The comment that was just sent, where the service gives it back. */
const Comment = defineContract('MAP_EVENT_COMMENT_INVALID', lenient(EventComment))
export const readComment = (reply: unknown) => Comment.read(readReplyContent(reply, 'comment'))

const Votes = defineContract('MAP_EVENT_VOTES_INVALID', object({ confirmations: count, reports: count }))
export const readVotes = (reply: unknown) => Votes.read(mergedFields(reply))

/** How an event is shown. A picture is too small to be told on the map: there a sign stands for it. */
export function eventPresentation({ event_type, type_info, ...event }: MapEvent) {
  const kind = eventKinds[isEventKind(event_type) ? event_type : 'custom']
  const isOwnKind = event_type === 'custom'
  const label = isEventKind(event_type) ? t(kind.name) : type_info?.label || t('event')
  const own = isOwnKind && event.custom_icon ? event.custom_icon : null
  return {
    icon: kind.icon,
    title: event.custom_name?.trim() || (isOwnKind ? t('event') : label),
    emoji: event.custom_icon_type === 'emoji' ? own?.slice(0, 32) : undefined,
    picture: event.custom_icon_type === 'image' ? own : null,
  }
}

/*
 * Serves the warnings on the map, from reporting to votes and comments. Events, votes and comments
 * live in the shared state. An event ends when its expires_at passes, and deleting or voting it
 * down just moves that time to now, so its entry stays stored but is no longer found. Handlers for
 * a single event go through findEvent first, then check rights where needed, then change the
 * state. Creating, deleting and voting are told to everybody by id, after the change.
 */
import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { latitude, longitude, queryNumber } from '../fields'
import { allow, find, notFound } from '../refusal'
import { newestFirst } from '../requests/records'
import type { Service } from '../service'
import { distanceKm } from '../town/distance'
import { keepFile } from '../uploads'
import { eventTypes, newMapEvent, type EventComment, type EventType, type MapEvent } from './mapEvent'

/**
 * The radius is in kilometres and must be given even when the point is not.
 */
const Around = v.object({
  radius: queryNumber,
  latitude: v.optional(queryNumber),
  longitude: v.optional(queryNumber),
})

/**
 * A missing value becomes null, so the field is always in the answer. Trimming comes before the
 * length check, so spaces at the ends don't count.
 */
const text = (longest: number) => v.nullish(v.pipe(v.string(), v.trim(), v.maxLength(longest)), null)
const report = { latitude, longitude, address: text(1000), description: text(1000), severity: v.string() }
const custom = { ...report, event_type: v.literal('custom'), custom_name: text(30) }
/**
 * "custom" is taken out because it has a branch of its own in Report, with fields the others lack.
 */
const usualTypes = (Object.keys(eventTypes) as EventType[]).filter(type => type !== 'custom')
const pngUrl = 'data:image/png;base64,'

/**
 * The type picks the branch, and for custom events the kind of sign picks again. Fields a branch
 * doesn't list are dropped, so a usual event can't bring a name or a sign. The picture limit
 * counts characters of the whole text: 524288 of base64 hold roughly 393 kB.
 */
const Report = v.variant('event_type', [
  v.object({ ...report, event_type: v.picklist(usualTypes) }),
  v.variant('custom_icon_type', [
    v.object({ ...custom, custom_icon_type: v.optional(v.null(), null) }),
    v.object({
      ...custom,
      custom_icon_type: v.literal('emoji'),
      custom_icon: v.pipe(v.string(), v.nonEmpty(), v.maxLength(32)),
    }),
    v.object({
      ...custom,
      custom_icon_type: v.literal('image'),
      custom_icon: v.pipe(v.string(), v.startsWith(pngUrl), v.maxLength(512 * 1024)),
    }),
  ]),
])

const Vote = v.object({ vote_type: v.picklist(['confirm', 'report']) })
/**
 * Ties each kind of vote to the count it changes; a new kind needs an entry here.
 */
const countOf = { confirm: 'confirmations_count', report: 'reports_count' } as const

/**
 * Trimming first makes a message of spaces count as empty.
 */
const Comment = v.object({ message: v.pipe(v.string(), v.trim(), v.nonEmpty(), v.maxLength(500)) })

/** What drivers warn each other of: everybody sees it until its time is over or too many say that it isn't there. */
export function mapEvents({ route, open, state, live }: Service) {
  const isActive = ({ expires_at }: MapEvent) => Date.parse(expires_at) > Date.now()
  // isActive wants an end strictly later than now, so the event is over at once.
  const end = (event: MapEvent) => (event.expires_at = new Date().toISOString())
  const activeEvents = () => newestFirst(state.mapEvents.values()).filter(isActive)

  // An ended event is answered like an unknown one, although it is still stored.
  function findEvent(id: string | undefined) {
    const event = find(state.mapEvents, id)
    if (!isActive(event)) throw notFound()
    return event
  }

  // The reporter's name and picture are looked up for each answer, not copied into the event, so
  // later changes to the user show on old events too.
  function record(event: MapEvent) {
    const { full_name: reporter_name, avatar_url: reporter_avatar } = find(state.users, event.user_id)
    return { ...event, type_info: eventTypes[event.event_type], reporter_name, reporter_avatar }
  }

  function commentRecord({ id, user_id, message, created_at }: EventComment) {
    const { full_name, avatar_url } = find(state.users, user_id)
    return { id, user_id, full_name, avatar_url, message, created_at }
  }

  open('GET', '/map-events', Around, ({ input: { radius, latitude, longitude } }) => {
    // With only one of the two coordinates there is no point to measure from, and the radius is
    // ignored.
    const everywhere = latitude === undefined || longitude === undefined
    const events = activeEvents().filter(
      event => everywhere || distanceKm(event, { latitude, longitude }) <= radius,
    )
    return { events: events.map(record), event_types: eventTypes }
  })

  route('GET', '/map-events/my', ({ user }) => {
    const mine = activeEvents().filter(event => event.user_id === user.id)
    return { events: mine.map(event => ({ ...record(event), is_active: true })) }
  })

  open('GET', '/map-events/:id', ({ params }) => ({ event: record(findEvent(params.id)) }))

  route('POST', '/map-events', Report, ({ user, input }) => {
    const event = newMapEvent({ ...input, user_id: user.id })
    // The picture is stored as a file and its address takes the place of the data. This comes
    // before the event is saved, so the state and the answers don't carry the long text.
    if (event.custom_icon_type === 'image') {
      const bytes = Buffer.from(event.custom_icon!.slice(pngUrl.length), 'base64')
      event.custom_icon = keepFile(state, { type: 'image/png', bytes })
    }
    state.mapEvents.set(event.id, event)
    user.events_reported_count += 1

    live.toAll('mapEvent:created', { id: event.id })
    return { event: record(event), message: 'Событие добавлено на карту' }
  })

  route('DELETE', '/map-events/:id', ({ user, params }) => {
    const event = findEvent(params.id)
    // Only the reporter may; others get 403.
    allow({ who: user.id === event.user_id })

    end(event)

    live.toAll('mapEvent:deleted', { ids: [event.id] })
  })

  route('POST', '/map-events/:id/vote', Vote, ({ user, params, input: { vote_type } }) => {
    const event = findEvent(params.id)
    allow({ who: user.id !== event.user_id })

    // One key for each event and person, so a second vote replaces the first.
    const key = `${event.id} ${user.id}`
    const before = state.eventVotes.get(key)
    // The earlier vote is taken back before the new one counts. Repeating a vote therefore takes
    // one and adds one, and the count stays.
    if (before) event[countOf[before.vote_type]] -= 1
    event[countOf[vote_type]] += 1
    state.eventVotes.set(key, { event_id: event.id, user_id: user.id, vote_type })
    const { confirmations_count: confirmations, reports_count: reports } = event
    // Three reports against two confirmations end the event; three against three leave it.
    if (reports >= 3 && reports > confirmations) end(event)

    // Read after the possible end, so that everybody learns of it with the same message.
    const is_active = isActive(event)
    live.toAll('mapEvent:voted', { id: event.id, is_active, confirmations, reports })
    return { confirmations, reports }
  })

  open('GET', '/map-events/:id/comments', ({ params }) => {
    const { id } = findEvent(params.id)
    // Comments are added at the end, so stored order is already the oldest first.
    return { comments: state.eventComments.filter(comment => comment.event_id === id).map(commentRecord) }
  })

  route('POST', '/map-events/:id/comments', Comment, ({ user, params, input: { message } }) => {
    const { id: event_id } = findEvent(params.id)
    const comment = {
      id: randomUUID(),
      event_id,
      user_id: user.id,
      message,
      created_at: new Date().toISOString(),
    }
    state.eventComments.push(comment)
    return { comment: commentRecord(comment) }
  })
}

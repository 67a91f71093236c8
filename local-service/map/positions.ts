/*
 * Stores where users are, passes it on to those concerned, and lists ready helpers for the map. A
 * sent position is checked, kept on the user, sent out live, and then copied with a new distance
 * and time into each request the user is driving to. The list of helpers reads the same stored
 * position, so somebody without one is not on the map.
 */
import * as v from 'valibot'
import { person } from '../accounts/people'
import { latitude, longitude, queryNumber } from '../fields'
import { isBlocked } from '../friends/friendships'
import { premiumStatus } from '../profile/premium'
import { change, driveRecord } from '../requests/records'
import { check } from '../routes'
import type { Service } from '../service'
import type { HelpRequest, Position, User } from '../state'
import { distanceKm, way } from '../town/distance'

const measure = v.nullish(v.number(), null)

/**
 * Values left out or null get a default, so a stored position has no undefined fields. The upper
 * bound of the timestamp is the largest a Date can hold; beyond it toISOString would throw.
 * Date.now is wrapped in a function so that it runs at every check, not once at load.
 */
export const SentPosition = v.object({
  latitude,
  longitude,
  accuracy: measure,
  source: v.nullish(v.string(), null),
  speed: measure,
  heading: measure,
  altitude: measure,
  timestamp: v.nullish(v.pipe(v.number(), v.minValue(0), v.maxValue(8.64e15)), () => Date.now()),
  isSpoofed: v.nullish(v.boolean(), false),
  warningPoints: v.nullish(v.number(), 0),
})

const nearKm = 1
/** Requests whose owner has been told that the helper is almost there. */
const announced = new WeakSet<HelpRequest>()

/** Takes in where somebody is, whichever road the message took. */
export function takePosition({ state, live }: Service, user: User, sent: unknown) {
  const { isSpoofed, warningPoints, ...position } = check(SentPosition, sent)
  user.hidden.warning_points = warningPoints
  // A spoofed position is kept only here, and the return below leaves the last honest one, the
  // followers and the requests untouched. The next honest position sets this back to null.
  user.hidden.reported_position = isSpoofed ? position : null
  if (isSpoofed) return
  user.hidden.position = position
  if (user.is_available_to_help) {
    live.toFollowers(user.id, 'helpers:position_update', position)
    live.toAdmins('helpers:position_update', { helperId: user.id, ...position, isSpoofed })
  }

  for (const request of state.requests.values()) {
    if (request.helper_id !== user.id || !request.en_route || request.notified_helper_arrived) continue
    change(request, whereabouts(user, request))

    const drive = driveRecord(request, user)
    for (const id of [request.user_id, user.id]) live.to(id, 'helper:location_update', drive)
    // The arrival message goes out once for a request, at the first position no more than 1 km
    // away, even if the helper drives off and comes back. The set lives in memory, so a restart
    // forgets it.
    if (announced.has(request) || distanceKm(position, request) > nearKm) continue
    announced.add(request)
    live.to(request.user_id, 'helper:arriving', drive)
  }
}

/** What a request keeps of where its helper is and how long the way still takes. */
export function whereabouts(helper: User, request: HelpRequest): Partial<HelpRequest> {
  // Without a position the place, time, accuracy and assurance become null and verified becomes
  // false.
  const { position } = helper.hidden
  const { distance_km, eta_minutes } = way(position, request)
  return {
    helper_last_lat: position?.latitude ?? null,
    helper_last_lon: position?.longitude ?? null,
    helper_location_updated: position && new Date(position.timestamp).toISOString(),
    helper_location_accuracy: position?.accuracy ?? null,
    helper_location_verified: position !== null,
    helper_location_assurance: position && 'browser',
    helper_distance_km: distance_km,
    helper_eta_minutes: eta_minutes,
    en_route_distance: distance_km,
    en_route_eta: eta_minutes,
  }
}

/**
 * The default radius is text because it passes through queryNumber like a value from the query.
 */
const Area = v.object({
  latitude: v.optional(queryNumber),
  longitude: v.optional(queryNumber),
  radius: v.optional(queryNumber, '500'),
  include_offline: v.optional(v.string()),
  global_view: v.optional(v.string()),
})

export function positions(service: Service) {
  const { route, state } = service

  // No schema is given here, because takePosition checks the input itself for every caller.
  route('POST', '/location/update', ({ user, input }) => takePosition(service, user, input))

  route('GET', '/users/available-helpers', Area, ({ user, input }) => {
    const { latitude, longitude, radius, include_offline, global_view } = input
    // The radius counts only when both coordinates are given and global_view is not 'true'; one
    // coordinate alone lists helpers everywhere.
    const everywhere = global_view === 'true' || latitude === undefined || longitude === undefined
    const helpers = []
    for (const helper of state.users.values()) {
      const { position } = helper.hidden
      if (helper === user || !helper.is_available_to_help || !position) continue
      if (isBlocked(state, user.id, helper.id)) continue
      if (!helper.is_online && include_offline !== 'true') continue
      if (everywhere || distanceKm(position, { latitude, longitude }) <= radius)
        helpers.push(onMap(helper, position))
    }
    return { helpers }
  })
}

/** A ready helper as the map shows them. */
const onMap = (helper: User, position: Position) => ({
  ...person(helper),
  is_active: helper.is_active,
  is_online: helper.is_online,
  is_available_to_help: helper.is_available_to_help,
  car_type: helper.car_type,
  premium_status: premiumStatus(helper),
  last_location_lat: position.latitude,
  last_location_lon: position.longitude,
  last_location_accuracy: position.accuracy,
  last_location_source: position.source,
  last_location_speed: position.speed,
  last_location_updated: new Date(position.timestamp).toISOString(),
})

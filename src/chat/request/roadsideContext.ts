import { asRecord, isRecord } from '@/lib/unknown'
import { isForgotten } from '@/requests/forgotten'
import type { HelpRequest } from '@/requests/helpRequest'
import {
  firstPresentField,
  normalizeLocationAssurance,
  normalizeRoadsideId,
  parseRoadsideNumber,
  parseRoadsideTimestamp,
  personIdOf,
  readKilometres,
  readMinutes,
  readRoadsideCoordinates,
  type LocationAssurance,
} from './roadsideValues'

/* What the chat of a help request shows of it, and what the person can do. */

const status = (
  labelKey: string,
  tone: 'open' | 'waiting' | 'active' | 'complete' | 'closed' | 'unknown',
) => ({
  labelKey: `roadside.status.${labelKey}`,
  tone,
  terminal: tone === 'complete' || tone === 'closed',
  /** The help is under way. */
  tracking: tone === 'active',
})
export const ROADSIDE_STATUS_TABLE = {
  active: status('active', 'open'),
  pending: status('pending', 'waiting'),
  pending_acceptance: status('pendingAcceptance', 'waiting'),
  accepted: status('accepted', 'active'),
  in_progress: status('inProgress', 'active'),
  completed: status('completed', 'complete'),
  cancelled: status('cancelled', 'closed'),
  expired: status('expired', 'closed'),
} as const
type RoadsideStatus = ReturnType<typeof status> & { code: string; known: boolean }

export function readRoadsideStatus(value: unknown): RoadsideStatus {
  const code = typeof value === 'string' ? value.trim().toLowerCase() : ''
  return Object.hasOwn(ROADSIDE_STATUS_TABLE, code)
    ? { code, known: true, ...ROADSIDE_STATUS_TABLE[code as keyof typeof ROADSIDE_STATUS_TABLE] }
    : { code: 'unknown', known: false, ...status('unknown', 'unknown') }
}

type RoadsideRole = 'owner' | 'helper' | 'participant'

interface RoadsideHelperSummary {
  readonly id: string | null
  readonly name: string | null
  readonly rating: number | null
  readonly verified: boolean
}

export interface RoadsideEta {
  readonly kind: 'unavailable' | 'nearby' | 'minutes'
  readonly minutes: number | null
  readonly nearby: boolean
}

export interface RoadsideHelperLocation {
  readonly state: 'unavailable' | 'unverified' | 'verified' | 'stale'
  readonly stateKey: string
  readonly latitude: number | null
  readonly longitude: number | null
  readonly hasCoordinates: boolean
  readonly ageSeconds: number | null
  readonly updatedAt: string | null
  readonly assurance: LocationAssurance | null
  readonly fresh: boolean
  /** Its time lies ahead of this device's clock. */
  readonly future: boolean
}

interface RoadsideDestination {
  readonly available: boolean
  readonly latitude: number | null
  readonly longitude: number | null
}

export type RoadsideActions = Readonly<
  Record<
    | 'canCall'
    | 'canOpenMap'
    | 'canFocusHelper'
    | 'canStartEnRoute'
    | 'canOpenNavigator'
    | 'canMarkDone'
    | 'canComplete'
    | 'canRate',
    boolean
  >
>

export interface RoadsideRequestContext {
  readonly status: Readonly<RoadsideStatus>
  readonly role: RoadsideRole
  readonly roleKey: `roadside.role.${RoadsideRole}`
  readonly helper: RoadsideHelperSummary
  readonly eta: RoadsideEta
  readonly distanceKm: number | null
  readonly location: RoadsideHelperLocation
  readonly destination: RoadsideDestination
  readonly enRoute: boolean
  readonly actions: RoadsideActions
}

type AnyRecord = Readonly<Record<string, unknown>>

export function buildRoadsideContext({
  request: given,
  helper: person,
  viewerUserId,
  userHasRated,
  nowMs = Date.now(),
}: {
  request: unknown
  helper?: unknown
  viewerUserId?: unknown
  userHasRated?: unknown
  nowMs?: number
}): RoadsideRequestContext {
  const request = asRecord(given)
  const status = readRoadsideStatus(request.status)
  const ownerId = personIdOf(request.user_id, request.user)
  const role = readRole(viewerUserId, ownerId, personIdOf(request.helper_id, request.helper))
  const helper = summarizeHelper(request, person)
  const enRoute = status.tracking && request.en_route === true
  const hasArrived = request.notified_helper_arrived === true
  /** Whoever came last night, and never said so, drives to others by now. */
  const isFollowed = enRoute && (hasArrived || !isForgotten(request as HelpRequest))
  const location = locateHelper(request, Number.isFinite(nowMs) ? nowMs : Date.now())
  const place = readRoadsideCoordinates(request, [['latitude', 'longitude']])

  const [owns, helps] = [role === 'owner' && status.tracking, role === 'helper' && status.tracking]
  const isDone = request.helper_marked_done === true
  const canOpenMap = owns && isFollowed && location.fresh
  const hasRated = typeof userHasRated === 'boolean' ? userHasRated : request.userHasRated

  const context = {
    status,
    role,
    roleKey: `roadside.role.${role}` as const,
    helper,
    eta: readEta(request, isFollowed, hasArrived),
    distanceKm:
      isFollowed && !hasArrived
        ? readKilometres(
            firstPresentField(request, ['en_route_distance', 'helper_distance_km', 'distance_km']),
          )
        : null,
    location,
    destination: { available: place !== null, latitude: null, longitude: null, ...place },
    enRoute,
    actions: {
      canCall: Boolean((owns && helper.id) || (helps && ownerId)),
      canOpenMap,
      canFocusHelper: canOpenMap,
      canStartEnRoute: helps && !enRoute && !hasArrived && !isDone,
      canOpenNavigator: helps && enRoute && place !== null,
      canMarkDone: helps && !isDone,
      canComplete: owns,
      canRate: role === 'owner' && status.code === 'completed' && hasRated === false,
    },
  }
  Object.values(context).forEach(Object.freeze)
  return Object.freeze(context)
}

function readRole(viewer: unknown, ownerId: string | null, helperId: string | null): RoadsideRole {
  const viewerId = normalizeRoadsideId(viewer)
  const owns = viewerId !== null && viewerId === ownerId
  const helps = viewerId !== null && viewerId === helperId
  if (owns === helps) return 'participant'
  return owns ? 'owner' : 'helper'
}

const LONGEST_NAME = 120

function summarizeHelper(request: AnyRecord, person: unknown): RoadsideHelperSummary {
  const helper = isRecord(person) ? person : asRecord(request.helper)
  const { full_name } = helper
  return {
    id: normalizeRoadsideId(helper.id) ?? normalizeRoadsideId(request.helper_id),
    name: (typeof full_name === 'string' && full_name.trim().slice(0, LONGEST_NAME)) || null,
    rating: parseRoadsideNumber(helper.rating, 0, 5),
    verified: helper.is_verified === true,
  }
}

function readEta(request: AnyRecord, enRoute: boolean, hasArrived: boolean): RoadsideEta {
  const told = firstPresentField(request, ['en_route_eta', 'helper_eta_minutes', 'eta_minutes'])
  const minutes = !enRoute ? null : hasArrived ? 0 : readMinutes(told)
  const kind = minutes === null ? 'unavailable' : minutes ? 'minutes' : 'nearby'
  return { kind, minutes, nearby: kind === 'nearby' }
}

const FRESH_MS = 120_000
/** How far the clocks of two devices may differ. */
export const ROADSIDE_FUTURE_TOLERANCE_MS = 10_000

function locateHelper(request: AnyRecord, now: number): RoadsideHelperLocation {
  const place = readRoadsideCoordinates(request, [
    ['helper_last_lat', 'helper_last_lon'],
    ['helper_lat', 'helper_lon'],
    ['helper_latitude', 'helper_longitude'],
  ])
  const time = place && parseRoadsideTimestamp(request.helper_location_updated)
  const future = time !== null && time - now > ROADSIDE_FUTURE_TOLERANCE_MS
  const age = time === null || future ? null : Math.max(0, now - time)
  const isVerified = place !== null && request.helper_location_verified === true
  const assurance = isVerified ? normalizeLocationAssurance(request.helper_location_assurance) : null

  let state: RoadsideHelperLocation['state'] = 'unverified'
  if (!place) state = 'unavailable'
  else if (age !== null && assurance) state = age <= FRESH_MS ? 'verified' : 'stale'
  return {
    state,
    stateKey: `roadside.location.${state}`,
    latitude: null,
    longitude: null,
    ...place,
    hasCoordinates: place !== null,
    ageSeconds: age === null ? null : Math.floor(age / 1000),
    updatedAt: time === null ? null : new Date(time).toISOString(),
    assurance,
    fresh: state === 'verified',
    future,
  }
}

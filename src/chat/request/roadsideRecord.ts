import { isRecord } from '@/lib/unknown'
import { acceptMonotonicTimestamp } from '@/location/locationOrdering'
import { readRoadsideStatus, ROADSIDE_FUTURE_TOLERANCE_MS } from './roadsideContext'
import {
  firstPresentField,
  normalizeLocationAssurance,
  normalizeRoadsideId,
  parseRoadsideTimestamp,
  readAccuracy,
  readKilometres,
  readMinutes,
  readRoadsideCoordinates,
} from './roadsideValues'

/*
 * The chat's own copy of its help request. Replies of the service renew it, and live events move it in between. Both may
 * arrive late, so each says when it was true: nothing takes the helper back on their way.
 */

type AnyRecord = Readonly<Record<string, unknown>>

/** Where the helper is. It comes and goes as one. */
export const ROADSIDE_LOCATION_FIELDS = [
  'helper_last_lat',
  'helper_last_lon',
  'helper_location_updated',
  'helper_location_accuracy',
  'helper_location_verified',
  'helper_location_assurance',
  'helper_eta_minutes',
  'helper_distance_km',
  'en_route_eta',
  'en_route_distance',
] as const

/** When the last live position and the last live start were true. */
const LOCATION_ORDER = '__roadside_location_order_ms'
const STATUS_ORDER = '__roadside_status_order_ms'

const isTerminal = ({ status }: AnyRecord) => readRoadsideStatus(status).terminal
const given = (record: AnyRecord) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined))

function locationOrderOf(record: AnyRecord): number | null {
  const times = [record[LOCATION_ORDER], record.helper_location_updated].map(parseRoadsideTimestamp)
  return Math.max(...times.map(Number)) || null
}

function applyHelperLocationUpdate(record: AnyRecord, update: AnyRecord, time: number | null, now: number) {
  const place = readRoadsideCoordinates(update, [
    ['latitude', 'longitude'],
    ['helper_lat', 'helper_lon'],
    ['helper_last_lat', 'helper_last_lon'],
  ])
  if (!place || time === null) return record
  const order = locationOrderOf(record)
  const isKnown = time === order && parseRoadsideTimestamp(record[LOCATION_ORDER]) !== null
  const { accepted } = acceptMonotonicTimestamp({
    candidateTimestamp: time,
    lastAcceptedTimestamp: order,
    nowMs: now,
    allowLocalClockRollback: true,
  })
  if (isKnown || !accepted) return record

  const isVerified = update.location_verified === true
  const accuracy = readAccuracy(update.accuracy)
  const minutes = readMinutes(firstPresentField(update, ['eta_minutes', 'helper_eta_minutes']))
  const km = readKilometres(firstPresentField(update, ['distance_km', 'helper_distance_km']))
  return {
    ...record,
    helper_last_lat: place.latitude,
    helper_last_lon: place.longitude,
    // The clock of the helper may be ahead of this one.
    helper_location_updated: new Date(Math.min(time, now)).toISOString(),
    helper_location_verified: isVerified,
    helper_location_assurance: isVerified ? normalizeLocationAssurance(update.location_assurance) : null,
    [LOCATION_ORDER]: time,
    ...(accuracy !== null && { helper_location_accuracy: accuracy }),
    ...(minutes !== null && { helper_eta_minutes: minutes, en_route_eta: minutes }),
    ...(km !== null && { helper_distance_km: km, en_route_distance: km }),
  }
}

/** The start of the drive, or a position on it. The same record when it tells nothing new. */
export function applyRoadsideRealtimeUpdate<Request>(
  request: Request,
  update: unknown,
  { receivedAtMs: now = Date.now(), kind = 'location' }: { receivedAtMs?: number; kind?: string } = {},
): Request {
  if (!isRecord(request) || !isRecord(update) || !Number.isFinite(now)) return request
  const about = firstPresentField(update, ['helpRequestId', 'help_request_id', 'requestId', 'request_id'])
  const id = normalizeRoadsideId(request.id)
  if (id === null || id !== normalizeRoadsideId(about)) return request
  const time = parseRoadsideTimestamp(
    firstPresentField(update, ['timestamp', 'persistedAt', 'persisted_at', 'helper_location_updated']),
  )

  if (kind === 'location') {
    return request.en_route === true
      ? (applyHelperLocationUpdate(request, update, time, now) as Request)
      : request
  }
  if (kind !== 'en_route' || time === null || time - now > ROADSIDE_FUTURE_TOLERANCE_MS) return request
  const moved = applyHelperLocationUpdate(request, update, time, now)
  const order = parseRoadsideTimestamp(request[STATUS_ORDER]) ?? 0
  if (isTerminal(request) || time <= order) return moved as Request
  return {
    ...moved,
    status: readRoadsideStatus(update.status).code === 'accepted' ? 'accepted' : 'in_progress',
    en_route: true,
    en_route_started_at: new Date(time).toISOString(),
    [STATUS_ORDER]: time,
  } as Request
}

/** The request as the service has it, with what live events have told since. */
export function mergeRoadsideRequest<Request>(local: Request | null, fresh: unknown): Request | null {
  if (!isRecord(local)) return isRecord(fresh) ? ({ ...fresh } as Request) : local
  if (!isRecord(fresh)) return local
  const [localId, freshId] = [local.id, fresh.id].map(normalizeRoadsideId)
  if (localId && freshId && localId !== freshId) return local
  return given({
    ...local,
    ...given(fresh),
    ...newerLocation(local, fresh),
    ...newerStatus(local, fresh),
    // Nobody takes these back.
    ...(local.helper_marked_done === true && { helper_marked_done: true }),
    ...(local.notified_helper_arrived === true && { notified_helper_arrived: true }),
  }) as Request
}

function newerLocation(local: AnyRecord, fresh: AnyRecord): AnyRecord {
  const blockOf = (record: AnyRecord) =>
    Object.fromEntries(ROADSIDE_LOCATION_FIELDS.map(field => [field, record[field]]))
  const order = locationOrderOf(local)
  const time = parseRoadsideTimestamp(fresh.helper_location_updated)
  const isLive = parseRoadsideTimestamp(local[LOCATION_ORDER]) !== null
  if (order !== null && (time === null || order > time || (order === time && isLive))) {
    return { ...blockOf(local), [LOCATION_ORDER]: local[LOCATION_ORDER] }
  }
  if (time === null) return {}
  const isVerified = fresh.helper_location_verified === true
  return {
    ...blockOf(fresh),
    helper_location_verified: isVerified,
    helper_location_assurance: isVerified
      ? normalizeLocationAssurance(fresh.helper_location_assurance)
      : null,
    [LOCATION_ORDER]: undefined,
  }
}

function newerStatus(local: AnyRecord, fresh: AnyRecord): AnyRecord {
  const started = parseRoadsideTimestamp(local[STATUS_ORDER]) ?? undefined
  const over = { en_route: false, helper_location_verified: false, helper_location_assurance: null }
  if (isTerminal(local)) return { status: local.status, ...over, [STATUS_ORDER]: started }
  if (isTerminal(fresh)) return { ...over, [STATUS_ORDER]: undefined }
  if (started && (parseRoadsideTimestamp(fresh.updated_at) ?? 0) <= started) {
    const { status, en_route, en_route_started_at } = local
    return { status, en_route, en_route_started_at, [STATUS_ORDER]: started }
  }
  return { [STATUS_ORDER]: undefined }
}

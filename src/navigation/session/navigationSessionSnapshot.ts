import * as v from 'valibot'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import type { LatLon } from '@/lib/parseLatLon'
import { DRIVE_KEYS } from '@/server/locationPrivacy'
import { createStoredRecord } from './storedRecords'

const HOUR = 3_600_000
/** The clock of a device may be put right meanwhile. */
const CLOCK_ERROR = 30_000

const id = v.pipe(
  v.string(),
  v.regex(/^[^\x00-\x1f\x7f]{1,128}$/),
  v.check(text => text === text.trim()),
)
const timeWithin = (ms: number) =>
  v.pipe(
    v.number(),
    v.safeInteger(),
    v.minValue(0),
    v.check(time => time <= Date.now() + CLOCK_ERROR && time >= Date.now() - ms),
  )
const degrees = (most: number) => v.pipe(v.number(), v.minValue(-most), v.maxValue(most))

/** That somebody was navigating, and where to, for the page that comes after a reload. */
export const NavigationSession = v.pipe(
  v.strictObject({
    version: v.literal(1),
    ownerId: id,
    sessionId: id,
    destination: v.pipe(
      v.strictObject({ lat: degrees(90), lon: degrees(180) }),
      v.check(({ lat, lon }) => lat !== 0 || lon !== 0),
    ),
    source: v.picklist(['manual', 'request']),
    /** The help request whose helper is on the way. */
    requestId: v.exactOptional(id),
    createdAt: timeWithin(6 * HOUR),
    updatedAt: timeWithin(2 * HOUR),
  }),
  v.check(({ source, requestId }) => (source === 'request') === (requestId !== undefined)),
  v.check(({ createdAt, updatedAt }) => createdAt <= updatedAt),
)
export type NavigationSessionSnapshot = v.InferOutput<typeof NavigationSession>

const record = createStoredRecord(DRIVE_KEYS.session, NavigationSession)

/** The record of a navigation that begins now; null where there is nothing to come back to. */
export function createNavigationSessionSnapshot(
  ownerId: string,
  { lat, lon }: LatLon,
  requestId?: string | null,
): NavigationSessionSnapshot | null {
  const now = Date.now()
  const { success, output } = v.safeParse(NavigationSession, {
    version: 1,
    ownerId,
    sessionId: generateUuidV4(),
    destination: { lat, lon },
    ...(requestId ? { source: 'request', requestId } : { source: 'manual' }),
    createdAt: now,
    updatedAt: now,
  })
  return success ? output : null
}

/** Keeps it for two hours from now on, and gives it back as it is kept; null when it could not be. */
export function writeNavigationSessionSnapshot(snapshot: NavigationSessionSnapshot) {
  const now = Date.now()
  // The clock may have been set back since.
  const refreshed = { ...snapshot, createdAt: Math.min(snapshot.createdAt, now), updatedAt: now }
  return record.write(refreshed) ? refreshed : null
}

/** What this person was doing. Somebody else's is removed. */
export const readNavigationSessionSnapshot = (ownerId: string) =>
  record.read(snapshot => snapshot.ownerId === ownerId)

export const clearNavigationSessionSnapshot = record.clear

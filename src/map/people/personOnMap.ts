import { parseLatLon } from '@/lib/parseLatLon'
import { pause } from '@/lib/pause'
import { asRecord } from '@/lib/unknown'
import { isForged } from '@/location/isForged'

const PERSON_ID = /^[0-9a-f]{8}-[0-9a-f]{4}-[1-5][0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i

export const normalizePersonId = (id: unknown): string | null =>
  typeof id === 'string' && PERSON_ID.test(id) ? id.toLowerCase() : null

/** Where the map looks for somebody; null for whoever can't be anybody. */
export function personMapRoute(userId: unknown) {
  const person = normalizePersonId(userId)
  return person && { path: '/map', query: { person } }
}

export const PERSON_LOCATION_LIVE_MS = 3 * 60_000
export const PERSON_LOCATION_MAX_AGE_MS = 15 * 60_000
const MOST_AHEAD_MS = 5_000

type PersonLocation = { state: 'live' | 'last-known'; updatedAt: number } | { state: 'unavailable' }

/** How much the last position of somebody is worth, who must want to be found. */
export function getPersonLocationState(person: unknown, now = Date.now()): PersonLocation {
  const told = asRecord(person)
  const { last_location_updated: updated } = told
  const updatedAt = typeof updated === 'string' ? Date.parse(updated) : NaN
  const isThere =
    told.is_active === true &&
    told.is_available_to_help === true &&
    !isForged(told) &&
    parseLatLon(told.last_location_lat, told.last_location_lon) &&
    now - updatedAt >= -MOST_AHEAD_MS
  return isThere ? getLocationStateByAge(updatedAt, now) : { state: 'unavailable' }
}

/** Whether a position of that time counts as live, as last known or no longer at all. */
export function getLocationStateByAge(updatedAt: number, now: number): PersonLocation {
  const age = now - updatedAt
  if (age > PERSON_LOCATION_MAX_AGE_MS) return { state: 'unavailable' }
  return { state: age <= PERSON_LOCATION_LIVE_MS ? 'live' : 'last-known', updatedAt }
}

/** What a search has come to. */
export type PersonSearchResult = PersonLocation | { state: 'error' }
export type PersonSearchState = PersonSearchResult | { state: 'busy' } | { state: 'cancelled' }

export interface PersonFinder {
  focusVisiblePerson(id: string, options: { isCurrent: () => boolean }): Promise<PersonSearchState>
}

/** Has the map show somebody as soon as it can. */
export async function focusPersonOnMap({
  targetId,
  widget,
  isCurrent,
  wait = pause,
  attempts = 20,
}: {
  targetId: unknown
  widget: () => PersonFinder | null | undefined
  isCurrent: () => boolean
  wait?: (ms: number) => Promise<unknown>
  attempts?: number
}): Promise<Exclude<PersonSearchState, { state: 'busy' }>> {
  const id = normalizePersonId(targetId)
  if (!id) return { state: 'unavailable' }
  for (let attempt = 0; attempt < attempts; attempt++) {
    if (!isCurrent()) return { state: 'cancelled' }
    const answer = await widget()
      ?.focusVisiblePerson(id, { isCurrent })
      .catch(() => ({ state: 'error' }) as const)
    if (!isCurrent()) return { state: 'cancelled' }
    if (answer && answer.state !== 'busy') return answer
    await wait(500)
  }
  return { state: 'error' }
}

import { expect, it, vi } from 'vitest'
import {
  focusPersonOnMap,
  getPersonLocationState,
  personMapRoute,
  type PersonSearchState,
} from './personOnMap'

const ID = '00000000-0000-4000-8000-0000000000AB'

it.each([
  [ID, { path: '/map', query: { person: ID.toLowerCase() } }],
  [ID.replace('-4', '-6'), null],
  ['00000000-0000-0000-0000-000000000000', null],
  [17, null],
])('leads to the person %s', (id, route) => expect(personMapRoute(id)).toEqual(route))

const NOW = Date.parse('2026-01-02T10:00:00Z')
const at = (age: number) => ({ last_location_updated: new Date(NOW - age).toISOString() })

it.each([
  ['live', at(180_000)],
  ['last-known', at(180_001)],
  ['last-known', at(900_000)],
  ['unavailable', at(900_001)],
  ['live', at(-5_000)],
  ['unavailable', at(-5_001)],
  ['unavailable', { last_location_updated: NOW }],
  ['unavailable', { last_location_lat: '' }],
  ['live', { location_warning_points: 49 }],
  ['unavailable', { location_warning_points: 50 }],
  ['unavailable', { location_is_spoofed: true }],
  ['unavailable', { is_available_to_help: false }],
  ['unavailable', { is_active: undefined }],
])('finds a position %s: %o', (state, news) => {
  const told = {
    is_active: true,
    is_available_to_help: true,
    last_location_lat: '54.7',
    last_location_lon: 20.5,
  }
  expect(getPersonLocationState({ ...told, ...at(0), ...news }, NOW).state).toBe(state)
})

it('asks a map that is still busy again, and nobody once the search is over', async () => {
  const wait = vi.fn(async () => {})
  const answers: PersonSearchState[] = [{ state: 'busy' }, { state: 'live', updatedAt: 1 }]
  const widget = vi.fn(() =>
    widget.mock.calls.length > 1 ? { focusVisiblePerson: async () => answers.shift()! } : null,
  )
  const search = { targetId: ID, widget, wait, isCurrent: () => true }
  expect(await focusPersonOnMap(search)).toEqual({ state: 'live', updatedAt: 1 })
  expect(wait.mock.calls).toEqual([[500], [500]])

  expect(await focusPersonOnMap({ ...search, widget: () => null })).toEqual({ state: 'error' })
  expect(wait).toHaveBeenCalledTimes(22)
  expect(await focusPersonOnMap({ ...search, isCurrent: () => false })).toEqual({ state: 'cancelled' })
})

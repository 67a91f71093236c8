import { expect, it } from 'vitest'
import type { Helper } from './helper'
import { helperPresentation } from './helperPresentation'

const NOW = Date.parse('2026-01-02T10:00:00Z')
const describe = (told: object, age = 0) =>
  helperPresentation(
    { id: '7', place: { lat: 54.7, lon: 20.5 }, at: NOW - age, heardAt: 0, told } as unknown as Helper,
    NOW,
  )

it.each([
  ['gps', 50, { signal: 70, isApproximate: false, accuracy: '±50 м' }],
  ['gps', 51, { signal: 50, isApproximate: true, accuracy: '±51 м' }],
  ['gps', 1499, { signal: 5, isApproximate: true, accuracy: '±1 км' }],
  ['web', 5, { signal: 100, isApproximate: false }],
  ['web_watch', 60, { isApproximate: true }],
  [' GPS_simulator', null, { signal: 70, isApproximate: false, source: 'симулятор GPS' }],
  ['glonass', 5, { isApproximate: true }],
  ['cell', null, { signal: 60, isApproximate: true, accuracy: '' }],
  [undefined, null, { signal: 70, isApproximate: false, source: 'сеть' }],
  ['constructor', null, { signal: 70, source: 'не определён' }],
])('says how sure a place is that %s knows to %s m', (source, accuracy, told) =>
  expect(describe({ last_location_source: source, last_location_accuracy: accuracy })).toMatchObject(told),
)

it.each([
  [-5, 'сейчас'],
  [29, 'сейчас'],
  [45, 'только что'],
  [59 * 60, '59 мин назад'],
  [25 * 3600, '1 дн назад'],
])('says when a helper was last seen after %s s', (seconds, seen) =>
  expect(describe({}, seconds * 1000).seen).toBe(seen),
)

it.each([
  [{ full_name: ' Анна  Соколова ' }, 'Анна'],
  [{ full_name: 'Анна Соколова', first_name: 'Аня' }, 'Аня'],
  [{}, 'Помощник'],
])('calls %o by name', (told, name) => expect(describe(told).name).toBe(name))

it('tells a speed only of those who move', () => {
  expect(describe({ last_location_speed: 0.2 }).speed).toBe(null)
  expect(describe({ last_location_speed: 10 }).speed).toBe(36)
})

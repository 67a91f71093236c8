/*
 * Asks the three address questions of the service and compares the labels of the answers, order
 * included. No one joins first, since these routes are open.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

// The words may be misspelt or in Latin letters. The last point lies more than 3 km from every
// known address, so its list is empty.
it.each([
  ['geocode', 'q=советский 43&limit=5', ['Советский проспект, 43, Калининград, Россия']],
  ['autosuggest', 'q=площадь&limit=1', ['площадь Победы, 1, Калининград, Россия']],
  [
    'autosuggest',
    'q=Калининград порт&limit=2',
    ['Порт, Калининград, Россия', 'Транспортная улица, 5, Калининград, Россия'],
  ],
  ['autosuggest', 'q=совецкий пр', ['Советский проспект, 43, Калининград, Россия']],
  ['autosuggest', 'q=ulica katna', ['улица Канта, 1, Калининград, Россия']],
  ['autosuggest', 'q=Khrabrovo', ['Аэропорт Храброво, Калининград, Россия']],
  ['autosuggest', 'q=морской&at=54.7165,20.5', ['Морской проспект, Калининград, Россия']],
  ['autosuggest', 'q=Париж', []],
  ['revgeocode', 'at=54.7265,20.4871', ['Советский проспект, 43, Калининград, Россия']],
  ['revgeocode', 'at=54.80,20.60', []],
])('answers the address question %s %s', async (kind, params, labels) => {
  // The whole query goes as one string in the body, not in the address of the request.
  const { call } = await serviceForTest()
  const { items } = (await call('POST', `/routing/geocoding/${kind}`, { body: { params } })).body
  expect(items.map((item: { address: { label: string } }) => item.address.label)).toEqual(labels)
})

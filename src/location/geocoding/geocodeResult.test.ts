import { expect, it } from 'vitest'
import { readResult } from './geocodeResult'
import { prioritizeResults } from './prioritizeResults'

const position = { lat: 54.7, lng: 20.5 }
const address = { city: 'Калининград', county: 'Калининградская область', state: 'СЗФО', countryCode: 'RUS' }
const street = { ...address, street: 'улица Канта', houseNumber: '1' }

it.each([
  [
    'a house',
    { title: 'Дом', resultType: 'houseNumber', address: street },
    ['house', 'улица Канта, 1, Калининград, Калининградская область'],
  ],
  [
    'a filling station',
    { title: 'АЗС', resultType: 'place', address: street },
    ['amenity', 'АЗС, улица Канта, 1, Калининград, Калининградская область'],
  ],
  [
    'an airport',
    {
      title: 'Храброво',
      resultType: 'place',
      categories: [{ id: '400-4000-4581' }],
      address: { state: 'Область' },
    },
    ['airport', 'Храброво, Область'],
  ],
  [
    'a town',
    { title: 'Калининград, Россия', resultType: 'locality', address },
    ['city', 'Калининград, Калининградская область'],
  ],
  [
    'a town that is its own region',
    {
      title: 'Москва, Россия',
      resultType: 'locality',
      address: { city: 'Москва', county: 'Москва', countryCode: 'RUS' },
    },
    ['city', 'Москва'],
  ],
  [
    'a village that counts as part of a town',
    {
      title: 'Холмогоровка, Калининград, Калининградская область',
      resultType: 'locality',
      localityType: 'district',
      address,
    },
    ['district', 'Холмогоровка, Калининград, Калининградская область'],
  ],
  ['what has only a label', { resultType: 'street', address: { label: 'Лес, Россия' } }, ['street', 'Лес']],
  ['what has no name', {}, ['', 'Неизвестное место']],
])('names %s', (_, item, expected) => {
  const place = readResult({ position, ...item })
  expect([place?.type, place?.name]).toEqual(expected)
})

it.each([{}, { position: { lat: 95, lng: 20 } }, { position, resultType: 'categoryQuery' }])(
  'takes %o for no place',
  item => expect(readResult(item)).toBe(null),
)

it.each([
  ['калининград', null, ['Калининград', 'Калининградская улица', 'Аэропорт Калининград']],
  ['калининградская', null, ['Калининград', 'Калининградская улица', 'Аэропорт Калининград']],
  [
    'калининградская',
    { lat: 55.7, lon: 37.6 },
    ['Калининградская улица', 'Калининград', 'Аэропорт Калининград'],
  ],
  ['аэропорт калининград', null, ['Аэропорт Калининград', 'Калининград', 'Калининградская улица']],
])('for “%s” near %o the most useful comes first', (words, near, names) => {
  const places = [
    { title: 'Калининград', resultType: 'locality', position },
    { title: 'Калининградская улица', resultType: 'street', position: { lat: 55.8, lng: 37.5 } },
    { title: 'Аэропорт Калининград', resultType: 'place', position },
  ].map((item, index) => readResult(item, index)!)
  expect(prioritizeResults(places, words, near).map(({ name }) => name)).toEqual(names)
})

import { expect, it } from 'vitest'
import { readMapDeepLink } from './mapDeepLink'

const place = { lat: 54.71, lon: 20.51 }
const id = '6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c0001'
const focus = { kind: 'focus', place, zoom: 17 }

it.each([
  ['lat=54.71&lng=20.51', focus],
  ['lat=54.71&lon=20.51&zoom=12', { ...focus, zoom: 12 }],
  ['lat=54.71&lon=20.51&zoom=near&nav=yes', focus],
  ['lat=54.71&lon=20.51&zoom=-7', focus],
  ['lat=54.71&lat=0&lng=20.51', focus],
  ['lat=54.71&lon=20.51&nav=1', { kind: 'navigate', place, name: 'Точка на карте' }],
  ['lat=54.71&lng=20.51&nav=1&name=Дом', { kind: 'navigate', place, name: 'Дом' }],
  [
    `lat=54.71&lng=20.51&nav=1&name=Дом&request=${id}`,
    { kind: 'navigate', place, name: 'Дом', requestId: id },
  ],
  ['lat=54.71&lng=20.51&nav=1&name=Дом&request=7', { kind: 'navigate', place, name: 'Дом' }],
  ['lat=54.71&lng=20.51&nav=1&eventId=%20e-7%20', { kind: 'event', place, zoom: 17, eventId: 'e-7' }],
  ['navq=%20шиномонтаж%20&lat=54.71&lng=20.51', { kind: 'search', text: 'шиномонтаж' }],
  ['navq=я', null],
  ['lat=54.71', null],
  ['lat=95&lng=20.51', null],
  ['lat=54,71&lng=20,51', null],
  ['lat=0&lng=0&nav=1', null],
  ['lat&lng', null],
  ['person=anna&lat=54.71&lng=20.51', null],
])('?%s asks for %j', (address, asked) => {
  const query: Record<string, (string | null)[]> = {}
  for (const [name, value] of new URLSearchParams(address)) (query[name] ??= []).push(value)
  expect(readMapDeepLink(query)).toEqual(asked)
})

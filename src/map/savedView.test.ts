import { expect, it } from 'vitest'
import { readSavedView } from './savedView'

it.each([
  ['{"center":[54.7,20.5],"zoom":14}', { center: [54.7, 20.5], zoom: 14 }],
  ['{"center":[54.7,20.5],"zoom":"14"}', null],
  ['{"center":{"lat":54.7},"zoom":14}', null],
  ['{"center":[null,null],"zoom":14}', null],
  ['{"center":[91,20],"zoom":14}', null],
  ['{', null],
])('reads %s', (stored, view) => {
  localStorage.setItem('osm_state', stored)
  expect(readSavedView()).toEqual(view)
})

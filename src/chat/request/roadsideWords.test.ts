import { expect, it } from 'vitest'
import { buildRoadsideContext } from './roadsideContext'
import type { RoadsideRequest } from './roadsideRequest'
import { describeRequestBoard, formatKilometreFigure, locationFreshnessText } from './roadsideWords'

it.each([
  [null, 'Точка подтверждена'],
  [4, 'Точка подтверждена · только что'],
  [59, 'Точка подтверждена · 59 сек назад'],
  [61, 'Точка подтверждена · 1 мин назад'],
])('says of a position %s seconds old: %s', (ageSeconds, words) =>
  expect(
    locationFreshnessText({
      ...buildRoadsideContext({ request: null }).location,
      state: 'verified',
      ageSeconds,
    }),
  ).toBe(words),
)

it.each([
  [2.68, '2,7'],
  [9.96, '10,0'],
  [10.4, '10'],
])('writes %s km as %s', (km, text) => expect(formatKilometreFigure(km)).toBe(text))

const seenAgo = (minutes: number) => ({
  helper_last_lat: 54.7,
  helper_last_lon: 20.5,
  helper_location_updated: new Date(Date.now() - minutes * 60_000).toISOString(),
})

it.each([
  ['anna', { status: 'accepted' }, { tone: 'brand', price: 900, word: 'Принята' }],
  ['anna', { status: 'accepted', agreed_amount: 0 }, { price: undefined, word: 'Принята' }],
  ['anna', { en_route: true, en_route_eta: 4 }, { tone: 'brand', minutes: 4 }],
  ['anna', { en_route: true, en_route_eta: 4, ...seenAgo(4) }, { minutes: 4 }],
  ['anna', { en_route: true, en_route_eta: 4, ...seenAgo(6) }, { word: 'В пути' }],
  ['anna', { en_route: true, en_route_eta: 0 }, { word: 'Уже рядом' }],
  ['anna', { en_route: true, notified_helper_arrived: true }, { word: 'На месте' }],
  ['igor', { en_route: false, notified_helper_arrived: true }, { word: 'На месте' }],
  ['anna', { helper_marked_done: true }, { tone: 'success', notice: 'Помощник отметил работу выполненной' }],
  ['igor', { helper_marked_done: true }, { soft: true, notice: 'Работа выполнена — ждём подтверждения' }],
  ['anna', { status: 'completed' }, { tone: 'success', soft: true, word: 'Завершена' }],
  ['anna', { status: 'cancelled' }, { tone: 'none', soft: true, word: 'Отменена' }],
])('tells %s first of %j: %j', (viewerUserId, change, board) => {
  const known = { id: 'r1', status: 'in_progress', user_id: 'anna', helper_id: 'igor', amount: 700 }
  const request = { ...known, agreed_amount: '900.00', ...change } as unknown as RoadsideRequest
  expect(describeRequestBoard(buildRoadsideContext({ request, viewerUserId }), request)).toMatchObject(board)
})

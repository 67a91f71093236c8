import { afterEach, expect, it, vi } from 'vitest'
import { distanceKm } from '@/lib/distanceMeters'
import { interfaceLocale } from '@/lib/texts'
import {
  buildAcceptResponseBody,
  getAgreedAmount,
  hasAgreedAmountChanged,
  hasCounterOffer,
  isAmountInRange,
  normalizeAmount,
  readTypedAmount,
} from './requestPricing'
import { formatDistance, getProblemTypeName, getStatusName, requestDate } from './requestWords'
import { presentResponseEta } from './responseEta'

const now = Date.parse('2026-12-23T12:00')
afterEach(() => void (interfaceLocale.value = 'ru'))

it.each([
  ['100.00', 100],
  [0.1 + 0.2, 0.3],
  [10.001, null],
  ['сто', null],
  ['', null],
  [undefined, null],
])('reads the amount %j as %j', (value, amount) => expect(normalizeAmount(value)).toBe(amount))

it.each([
  ['2500', 2500],
  ['2 500', 2500],
  ['2\u00A0500\u00A0₽', 2500],
  ['2,500', 2500],
  ['2.500,50', 2500.5],
  ['950,5', 950.5],
  ['950.50', 950.5],
  ['12,3456', null],
  ['сто', null],
  [' ', null],
  ['1500 руб.', 1500],
  ['950,50р.', 950.5],
  ['1,500 roubles', 1500],
])('reads %j, as somebody has typed it, as %j', (text, amount) => expect(readTypedAmount(text)).toBe(amount))

it('tells the agreed amount and a counter-offer from the first amount', () => {
  expect(getAgreedAmount({ amount: '500', agreed_amount: null })).toBe(500)
  expect(hasAgreedAmountChanged({ amount: '500', agreed_amount: 500 })).toBe(false)
  expect(hasAgreedAmountChanged({ amount: '500', agreed_amount: 700 })).toBe(true)
  expect(hasCounterOffer({ proposed_amount: '500' }, { amount: 500 })).toBe(false)
  expect(hasCounterOffer({ proposed_amount: 700 }, { amount: 500 })).toBe(true)
  expect(buildAcceptResponseBody({ proposed_amount: '500' })).toEqual({ expected_agreed_amount: 500 })
  expect(buildAcceptResponseBody({})).toEqual({})
  expect(isAmountInRange(100)).toBe(true)
  expect(isAmountInRange(99.99)).toBe(false)
  expect(isAmountInRange(250, { minAmount: 300, maxAmount: 200 })).toBe(false)
})

it.each([
  [{ eta_minutes: '0', status: 'accepted' }, 'accepted', { minutes: 0, nearby: true, phase: 'current' }],
  [{ eta_minutes: 179.6, status: 'pending' }, 'active', { minutes: 180, nearby: false, phase: 'snapshot' }],
  [{ eta_minutes: 5, status: 'accepted' }, 'completed', { minutes: 5, nearby: false, phase: 'snapshot' }],
  [{ eta_minutes: 180.4, status: 'pending' }, 'active', null],
  [{ eta_minutes: ' ', status: 'pending' }, 'active', null],
  [{ eta_minutes: -1, status: 'pending' }, 'active', null],
] as const)('shows the arrival of %j in a request %s', (response, requestStatus, shown) =>
  expect(presentResponseEta(response, { requestStatus })).toEqual(shown),
)

it('names troubles and states', () => {
  expect(getProblemTypeName('sober_driver')).toBe('Трезвый водитель')
  expect(getProblemTypeName('constructor')).toBe('Помощь на дороге')
  expect(getStatusName('pending')).toBe('Ожидает')
  expect(getStatusName('rejected')).toBe('rejected')
})

it.each([
  ['2026-12-23T12:30', 'через 30 минут'],
  ['2026-12-23T14:00', '23 декабря 2026, 14:00'],
  ['2026-12-23T11:55', '5 минут назад'],
  ['2026-12-22T12:01', '24 часа назад'],
  ['2026-12-22T12:00', '22 декабря 2026, 12:00'],
  ['2019-12-22T12:00', 'Неверная дата'],
  ['2028-01-01T12:00', 'Неверная дата'],
  ['завтра', 'Неверная дата'],
  ['', 'Дата не указана'],
])('writes the date %j as "%s"', (date, text) => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
  expect(requestDate(date, now)).toBe(text)
})

it('follows the language and measures distances', () => {
  interfaceLocale.value = 'en'
  expect(requestDate('2026-12-01T09:05', now)).toBe('01 December 2026, 09:05')
  expect(requestDate('2026-12-23T11:55', now)).toBe('5 minutes ago')
  interfaceLocale.value = 'ru'
  expect(distanceKm({ lat: 54, lon: 20 }, { lat: 55, lon: 20 })).toBe(111.2)
  expect([0.25, 0.9996, 1, 12.345].map(formatDistance)).toEqual(['250 м', '1000 м', '1.0 км', '12.3 км'])
})

import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import { placeOfRequest, requestPresentation, type MapRequest } from './mapRequest'

const request = (fields: object) => ({ id: '1', status: 'active', ...fields }) as MapRequest
const NOW = Date.parse('2026-01-02T10:00:00Z')
const minutesAgo = (minutes: number) => new Date(NOW - minutes * 60_000).toISOString()

beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => {
  vi.useRealTimers()
  interfaceLocale.value = 'ru'
})

it.each([
  [
    { latitude: 0, longitude: 20.5 },
    { lat: 0, lon: 20.5 },
  ],
  [{ latitude: 91, longitude: 20.5 }, null],
  [{ latitude: null, longitude: null }, null],
])('finds %o', (fields, place) => expect(placeOfRequest(request(fields))).toEqual(place))

it.each([
  [{ amount: 1500 }, { reward: '1\u00A0500\u00A0₽', price: '1\u00A0500\u00A0₽' }],
  [{ amount: '700' }, { reward: '700\u00A0₽' }],
  [{ amount: 700, agreed_amount: 900 }, { reward: '900\u00A0₽' }],
  [{ amount: 0 }, { reward: '', price: 'По договорённости' }],
  [{ amount: 'много' }, { reward: '', price: 'По договорённости' }],
  [{ problem_type: 'tire' }, { problem: 'Колесо', heading: 'Колесо', destination: 'Колесо' }],
  [{ problem_type: 'tire', description: 'Нет запаски' }, { destination: 'Нет запаски' }],
  [
    { problem_type: 'engine', title: 'Кипит мотор' },
    { problem: 'Помощь', heading: 'Кипит мотор' },
  ],
  [{ problem_type: 'constructor' }, { problem: 'Помощь' }],
  [{ is_urgent: true }, { isUrgent: true }],
  [{ priority: 'urgent' }, { isUrgent: true }],
  [{ is_urgent: 'true' }, { isUrgent: false }],
  [{ created_at: minutesAgo(-5) }, { age: 'только что' }],
  [{ created_at: minutesAgo(59) }, { age: '59 мин назад' }],
  [{ created_at: minutesAgo(90) }, { age: '1 ч назад' }],
  [{ created_at: minutesAgo(30 * 60) }, { age: expect.stringMatching(/^1 янв/) }],
  [{ created_at: 'gestern' }, { age: '' }],
])('tells %o', (fields, told) => expect(requestPresentation(request(fields))).toMatchObject(told))

it('speaks English, too', () => {
  interfaceLocale.value = 'en'
  expect(requestPresentation(request({ problem_type: 'fuel', amount: 1500 }))).toMatchObject({
    reward: '1,500\u00A0₽',
    label: 'Fuel, 1,500\u00A0₽. Press for a short description',
  })
})

import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { LocationFix } from '@/location/locationFix'
import { positionFacts } from './positionFacts'
import { useMultiTap } from './useMultiTap'

it.each([
  [1, 1, 0],
  [9, 1, 0],
  [10, 0, 1],
  [11, 1, 1],
])('takes %i quick taps for %i of the one and %i of the other', (taps, few, many) => {
  vi.useFakeTimers()
  const acts = { few: vi.fn(), many: vi.fn() }
  const { tap } = effectScope().run(() => useMultiTap(acts))!
  for (let n = 0; n < taps; n++) {
    vi.advanceTimersByTime(499)
    tap()
  }
  expect(acts.few).not.toHaveBeenCalled()
  vi.advanceTimersByTime(500)
  expect([acts.few.mock.calls.length, acts.many.mock.calls.length]).toEqual([few, many])
})

const known = {
  now: 100_000,
  device: { isNative: false, nativeReady: false },
  run: { isActive: true, useNative: false, syncCount: 3, lastSyncTime: null },
}

it.each<[string, Partial<LocationFix>, string]>([
  ['Позиция', { lat: 54.7123456, lon: 20.5 }, '54.71235, 20.50000'],
  ['Позиция', { lat: 91 }, '—'],
  ['Возраст позиции', { timestamp: 90_500 }, '9 с назад'],
  ['Возраст позиции', { timestamp: 100_001 }, '—'],
  ['Источник', { source: 'gps', accuracy: 12.4, isSpoofed: true }, 'gps · 12 м · Отмечена подмена'],
  ['Курс', { heading: 360 }, '—'],
  ['Доверие', { confidence: 70, isMoving: false }, '70% · Неподвижно'],
  ['Скорость', { speed: 10 }, '36.0 км/ч'],
  ['Скорость', { speed: -1 }, '—'],
])('tells of the position: %s', (name, fix, value) => {
  const facts = positionFacts({ ...known, fix: { lat: 54.7, lon: 20.5, ...fix } })
  expect(facts.find(fact => fact.name === name)?.value).toBe(value)
})

it('tells where somebody is on their route', () => {
  const position = {
    ...{ lat: 54.7, lon: 20.5, routeMatched: true, routeMatchReason: 'matched' },
    ...{ routeMatchDistance: 4.6, routeMatchThreshold: 32, routeSegmentIndex: 0 },
  }
  const guided = { position, route: [[54.7, 20.4] as const, [54.7, 20.6] as const] }
  expect(positionFacts({ ...known, fix: null, guided })).toContainEqual({
    name: 'Маршрут',
    value: 'сопоставлена · matched',
    note: 'расстояние 5 м / 32 м · сегмент 0 · Вход 54.70000, 20.50000 · точек 2 · Начало 54.70000, 20.40000',
  })
})

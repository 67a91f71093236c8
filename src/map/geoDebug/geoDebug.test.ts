import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { LocationFix } from '@/location/locationFix'
import { positionFacts } from './positionFacts'
import { useTaps } from './useTaps'

it.each([
  [1, 1, 0],
  [9, 1, 0],
  [10, 0, 1],
  [11, 1, 1],
])('takes %i quick taps for %i of the one and %i of the other', (taps, few, many) => {
  vi.useFakeTimers()
  const acts = { few: vi.fn(), many: vi.fn() }
  const { tap } = effectScope().run(() => useTaps(acts))!
  for (let n = 0; n < taps; n++) {
    vi.advanceTimersByTime(499)
    tap()
  }
  expect(acts.few).not.toHaveBeenCalled()
  vi.advanceTimersByTime(500)
  expect([acts.few.mock.calls.length, acts.many.mock.calls.length]).toEqual([few, many])
})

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
  const facts = positionFacts({
    now: 100_000,
    fix: { lat: 54.7, lon: 20.5, ...fix },
    device: { isNative: false, nativeReady: false },
    run: { isActive: true, useNative: false, syncCount: 3, lastSyncTime: null },
  })
  expect(facts.find(fact => fact.name === name)?.value).toBe(value)
})

import { expect, it } from 'vitest'
import { diagnoseLocation, type LocationProbe } from '@/location/locationDiagnosis'
import { deviceSensorFacts, locationLayerFacts } from './geoFacts'

const fix = {
  lat: 54.7,
  lon: 20.5,
  accuracy: 12.34,
  speed: null,
  source: 'web',
  timestamp: Date.now() - 90_000,
}
const report = (probe: Partial<LocationProbe>) =>
  diagnoseLocation({
    fix,
    durationMs: 40.6,
    last: null,
    blocked: null,
    sensors: { movedAt: null, compass: null },
    ...probe,
  })
const statuses = (probe: Partial<LocationProbe>) =>
  locationLayerFacts(report(probe)).map(({ status }) => status)

it.each<[string, Partial<LocationProbe>, network: string, gps: string, prediction: string, cache: string]>([
  ['a browser that knows its place', {}, 'Не проверялся', 'Место нашёл браузер', 'Неактивен', 'Работает'],
  [
    'a phone with satellites',
    { fix: { ...fix, source: 'gps' } },
    'Не проверялся',
    'Работает',
    'Неактивен',
    'Работает',
  ],
  [
    'a phone in a cellar',
    { fix: { ...fix, source: 'wifi' } },
    'Работает',
    'Не проверялся',
    'Неактивен',
    'Работает',
  ],
  [
    'nothing but the default point',
    { fix: { ...fix, source: 'default' } },
    'Недоступен',
    'Недоступен',
    'Нет базовой позиции',
    'Нет данных',
  ],
])('says truly what works on %s', (_, probe, network, gps, prediction, cache) =>
  expect(statuses(probe)).toEqual([
    'Неактивен',
    network,
    gps,
    'Не проверялся',
    'Неактивен',
    prediction,
    cache,
    'Неактивен',
  ]),
)

it('tells the figures of each layer, and of the device only what it knows', () => {
  const [motion, , gps, ip, , prediction, cache] = locationLayerFacts(report({}))
  expect([motion, gps, ip, prediction, cache].map(layer => layer!.facts)).toEqual([
    { Акселерометр: 'Недоступно' },
    { Источник: 'Спутники или сеть', Точность: '12.3 m', Скорость: 'Недоступно', 'Время ответа': '41 ms' },
    undefined,
    { 'Последняя позиция': '90 с назад', 'Прогноз по шагам': 'Нет' },
    { 'Возраст кэша': '2 мин' },
  ])
  expect(deviceSensorFacts(report({}))).toEqual({
    Движение: 'Недоступно',
    Компас: 'Недоступно',
    Шаги: 'Недоступно',
    Сенсоры: 'Нет',
  })
})

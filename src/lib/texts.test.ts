import { afterEach, expect, it } from 'vitest'
import { defineTexts, interfaceLocale, translate } from './texts'

const t = defineTexts('road', {
  heading: ['Дорога', 'Road'],
  left: ['Осталось {km} км до {place}, { km }', '{km} km left to {place}'],
  russianOnly: ['Только по-русски'],
})

afterEach(() => {
  interfaceLocale.value = 'ru'
})

it('shows the interface language and falls back to Russian, then to the key', () => {
  expect([t('heading'), translate('road.heading'), translate('road.missing', {})]).toEqual([
    'Дорога',
    'Дорога',
    'road.missing',
  ])
  interfaceLocale.value = 'en'
  expect([t('heading'), t('russianOnly')]).toEqual(['Road', 'Только по-русски'])
})

it.each([
  ['without values as it stands', undefined, 'Осталось {km} км до {place}, { km }'],
  ['a zero, and leaves what has no value', { km: 0 }, 'Осталось 0 км до {place}, { km }'],
  [
    'a value that looks like a placeholder only once',
    { km: 2.5, place: '{km}' },
    'Осталось 2.5 км до {km}, { km }',
  ],
])('inserts %s', (_, params, text) => expect(t('left', params)).toBe(text))

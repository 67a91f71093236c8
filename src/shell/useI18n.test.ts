import { beforeEach, expect, it, vi } from 'vitest'
import { restoreLocale, useI18n } from './useI18n'

const { locale, setLocale, toggleLocale } = useI18n()
const shown = () => [locale.value, document.documentElement.lang, document.title]
const russian = ['ru', 'ru', 'Kivrel — взаимопомощь водителей']
const english = ['en', 'en', 'Kivrel — drivers help each other']

beforeEach(() => {
  localStorage.clear()
  restoreLocale()
})

it.each([
  ['nothing', null, russian],
  ['a choice', 'en', english],
  ['capital letters', 'EN', russian],
  ['a language it does not speak', 'de', russian],
])('starts from %s', (_, stored, expected) => {
  if (stored) localStorage.setItem('kivrelInterfaceLocale', stored)
  restoreLocale()
  expect(shown()).toEqual(expected)
})

it('switches there and back, and remembers each choice', () => {
  for (const expected of [english, russian]) {
    expect([toggleLocale(), ...shown()]).toEqual([expected[0], ...expected])
    expect(localStorage.getItem('kivrelInterfaceLocale')).toBe(expected[0])
  }
  expect(setLocale('EN')).toBe('ru')
})

it('switches for this visit when nothing can be stored', () => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  setLocale('en')
  expect(shown()).toEqual(english)
})

import { expect, it } from 'vitest'
import { initials } from './initials'

it.each([
  ['Игорь Мельников', 'ИМ'],
  ['  анна   мария соколова ', 'АМ'],
  ['Cher', 'C'],
  ['🚗 Клуб', '🚗К'],
  ['', '?'],
  [undefined, '?'],
])('%j is shown as %s', (name, letters) => expect(initials(name)).toBe(letters))

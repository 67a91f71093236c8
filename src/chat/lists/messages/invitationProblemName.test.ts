import { expect, it } from 'vitest'
import { invitationProblemName } from './invitationProblemName'

it.each([
  ['tire', 'Прокол колеса'],
  ['fuel', 'Кончилось топливо'],
  ['keys', 'Заблокированы ключи'],
  ['constructor', 'constructor'],
  [undefined, 'Помощь'],
])('names the trouble %s', (type, name) => expect(invitationProblemName(type)).toBe(name))

import { expect, it } from 'vitest'
import { invitationProblem } from './invitationProblem'

it.each([
  ['tire', 'Прокол колеса'],
  ['fuel', 'Кончилось топливо'],
  ['keys', 'Заблокированы ключи'],
  ['constructor', 'constructor'],
  [undefined, 'Помощь'],
])('names the trouble %s', (type, name) => expect(invitationProblem(type)).toBe(name))

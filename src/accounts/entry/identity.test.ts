import { expect, it } from 'vitest'
import { passwordMistake, readIdentity } from './identity'

it.each([
  [' anna@kivrel.example ', { email: 'anna@kivrel.example' }],
  ['8 (900) 000-00-01', { phone: '89000000001' }],
  ['+7 900 000 00 01', { phone: '+79000000001' }],
  ['79000000001', { phone: '79000000001' }],
  ['\u202a+7 900 000‑00–01\u202c', { phone: '+79000000001' }],
  ['anna@kivrel', null],
  ['+1 202 555 01 01', null],
  ['anna', null],
])('reads %j', (text, identity) => expect(readIdentity(text)).toEqual(identity))

it.each([
  ['пароль7', 'passwordLength'],
  ['парольпароль', 'passwordComposition'],
  ['12345678', 'passwordComposition'],
  ['пароль78', null],
])('finds in the password %s: %s', (password, mistake) => expect(passwordMistake(password)).toBe(mistake))

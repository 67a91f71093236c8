import { expect, it } from 'vitest'
import { safeReturnPath } from './returnPath'

it.each([
  ['/requests/7?tab=chat#last', '/requests/7?tab=chat#last'],
  ['/map/../requests?x=1#y', '/requests?x=1#y'],
  ['/login-help', '/login-help'],
  ['//evil.example', null],
  ['/.//evil.example', null],
  ['/%2F%2Fevil.example', null],
  ['/\\evil.example', null],
  ['/%5Cevil.example', null],
  ['/\t/evil.example', null],
  [' /requests', null],
  ['https://evil.example/', null],
  ['requests', null],
  ['/%', null],
  ['/login/', null],
  ['/LOGIN?redirect=/requests', null],
  ['/%6Cogin', null],
  ['/x/../register', null],
  [`/${'x'.repeat(4096)}`, null],
  [['/requests'], null],
])('leads from %s to %s after signing in', (value, path) => expect(safeReturnPath(value)).toBe(path))

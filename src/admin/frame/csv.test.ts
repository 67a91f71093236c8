import { expect, it } from 'vitest'
import { escapeCsvCell } from './csv'

it.each([
  ['-5 на улице', "'-5 на улице"],
  ['@SUM(A1)', "'@SUM(A1)"],
  ['  @SUM(A1)', "'  @SUM(A1)"],
  ['\u00a0\u0001=1+1', "'\u00a0\u0001=1+1"],
  ['\tтекст', "'\tтекст"],
  ['\rтекст', "'\rтекст"],
  ['A-1 = B+2, a@b.example', 'A-1 = B+2, a@b.example'],
  [null, ''],
  [0, '0'],
  // Where a spreadsheet divides by semicolons, quotes that begin later than a cell hold nothing together.
  ['Еду;=1+1', "Еду;'=1+1"],
  ['Еду;"=1+1"', `Еду;'""=1+1""`],
  ['Еду\r\n=1+1', "Еду\r\n'=1+1"],
  ['Еду; жду', 'Еду; жду'],
])('lets no spreadsheet calculate %j', (value, cell) => expect(escapeCsvCell(value)).toBe(`"${cell}"`))

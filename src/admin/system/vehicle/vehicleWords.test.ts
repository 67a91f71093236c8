import { expect, it } from 'vitest'
import { maskedVin } from './vehicleWords'

it.each([
  [' xta000000kv000001 ', 'XTA••••••••••0001'],
  ['XTA000000KV00000', 'нет данных'],
  ['XTA00000OKV000001', 'нет данных'],
  [undefined, 'нет данных'],
])('shows %j as %s', (vin, shown) => expect(maskedVin(vin)).toBe(shown))

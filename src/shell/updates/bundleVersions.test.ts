import { expect, it } from 'vitest'
import { compareBundleVersions } from './bundleVersions'

it.each([
  ['1.3.10', '1.3.9', 1],
  ['1.9.9', '2.0.0', -1],
  [' v1.4.0-beta.2 ', '1.4.0+7', 0],
  ['1.4', '1.4.0', null],
  ['1.4.0.1', '1.4.0', null],
  [undefined, '1.4.0', null],
])('compares %s with %s', (one, other, result) => expect(compareBundleVersions(one, other)).toBe(result))

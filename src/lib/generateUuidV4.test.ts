import { afterEach, expect, it, vi } from 'vitest'
import { generateUuidV4 } from './generateUuidV4'

afterEach(() => vi.unstubAllGlobals())

it.each([
  ['on https', crypto],
  ['on plain http', { getRandomValues: crypto.getRandomValues.bind(crypto) }],
  ['on an old phone', undefined],
])('makes a new id %s', (_, offered) => {
  vi.stubGlobal('crypto', offered)
  const ids = [generateUuidV4(), generateUuidV4()]
  for (const id of ids) expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/)
  expect(ids[0]).not.toBe(ids[1])
})

import { expect, it } from 'vitest'
import { createSafeStorage, localStore } from './safeStorage'

it('says what the storage holds', () => {
  expect([localStore.read('theme'), localStore.write('theme', 'dark'), localStore.read('theme')]).toEqual([
    null,
    true,
    'dark',
  ])
  expect([localStore.keys(), localStore.remove('theme'), localStore.read('theme')]).toEqual([
    ['theme'],
    true,
    null,
  ])
})

it('reports a forbidden storage instead of throwing', () => {
  const forbidden = createSafeStorage(() => {
    throw new DOMException('denied', 'SecurityError')
  })
  expect([forbidden.read('a'), forbidden.write('a', 'b'), forbidden.remove('a'), forbidden.keys()]).toEqual([
    undefined,
    false,
    false,
    undefined,
  ])
})

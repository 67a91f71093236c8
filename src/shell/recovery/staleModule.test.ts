import { expect, it } from 'vitest'
import { isStaleModuleError } from './staleModule'

it.each([
  [new TypeError('Failed to fetch dynamically imported module: https://kivrel.example/assets/a.js'), true],
  ['Uncaught TypeError: Importing a module script failed.', true],
  [{ message: 'error loading dynamically imported module' }, true],
  [new Error('Unable to preload CSS for /assets/a.css'), true],
  [new TypeError('Failed to fetch'), false],
  [{ message: 404 }, false],
  [null, false],
])('tells a script of an old release from other failures: %s', (error, expected) => {
  expect(isStaleModuleError(error)).toBe(expected)
})

import { expect, it } from 'vitest'
import { searchable } from './searchable'

it.each([
  ['Санкт-Петербург', 'санкт петербург '],
  ['Артём', 'Артем'],
])('takes %s and "%s" for the same', (name, typed) => expect(searchable(typed)).toBe(searchable(name)))

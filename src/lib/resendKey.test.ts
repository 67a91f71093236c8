import { expect, it } from 'vitest'
import { createResendKey } from './resendKey'

it('gives the same content the same key until it is forgotten', () => {
  const key = createResendKey()
  const first = key.of('a jam')
  expect(key.of('a jam')).toBe(first)
  key.forget()
  const keys = [first, key.of('a jam'), key.of('ice'), key.of('a jam')]
  expect(new Set(keys).size).toBe(4)
})

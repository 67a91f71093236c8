import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

/** Far cheaper than a public server should choose, so that the demo people appear at once. */
const cost = { N: 1024 }

export function hashPassword(text: string): string {
  const salt = randomBytes(16)
  return `${salt.toString('hex')}.${scryptSync(text, salt, 32, cost).toString('hex')}`
}

export function checkPassword(text: string, hash: string): boolean {
  const [salt = '', expected = ''] = hash.split('.')
  const derived = scryptSync(text, Buffer.from(salt, 'hex'), 32, cost)
  return expected.length === 64 && timingSafeEqual(derived, Buffer.from(expected, 'hex'))
}

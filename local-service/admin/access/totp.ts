import { createHmac, randomBytes } from 'node:crypto'

/** Codes of the usual authenticator applications: six digits, a new one every 30 seconds. */

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567'
const STEP_MS = 30_000

/** 160 bits, as people type them into an application that can't read the picture. */
export const newSecret = () => Array.from(randomBytes(32), byte => LETTERS[byte % 32]).join('')

function bytesOf(secret: string): Buffer {
  const bits = Array.from(secret, letter => LETTERS.indexOf(letter).toString(2).padStart(5, '0')).join('')
  return Buffer.from((bits.match(/.{8}/g) ?? []).map(byte => parseInt(byte, 2)))
}

export function codeOf(secret: string, at = Date.now()): string {
  const step = Buffer.alloc(8)
  step.writeBigUInt64BE(BigInt(Math.floor(at / STEP_MS)))
  const digest = createHmac('sha1', bytesOf(secret)).update(step).digest()
  const number = digest.readUInt32BE(digest.at(-1)! & 15) & 0x7fffffff
  return String(number % 1_000_000).padStart(6, '0')
}

/** Clocks of phones differ: the code before and the next one count, too. */
export const isCodeOf = (secret: string, code: string, at = Date.now()) =>
  [-STEP_MS, 0, STEP_MS].some(shift => codeOf(secret, at + shift) === code)

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/
const PHONE = /^(?:8|\+?7)\d{10}$/
const SHORTEST_PASSWORD = 8

export const isEmail = (text: string) => EMAIL.test(text)

/** A phone number without what stands between its digits, unseen marks of address books too. */
export const joinDigits = (text: string) => text.replace(/[\s()\p{Dash}\p{Cf}]/gu, '')

/** The number by itself; null when it isn't one. */
export function readPhone(text: string): string | null {
  const phone = joinDigits(text)
  return PHONE.test(phone) ? phone : null
}

/** The last ten digits of a phone number, the same after +7, 7 or 8. Other texts stay as they are. */
export const withoutPhonePrefix = (text: string) => readPhone(text)?.slice(-10) ?? text

/** What somebody signs in with, or null. */
export function readIdentity(text: string): { email: string } | { phone: string } | null {
  const given = text.trim()
  if (given.includes('@')) return isEmail(given) ? { email: given } : null
  const phone = readPhone(given)
  return phone ? { phone } : null
}

/** What a new password lacks, by the end of the key of its text. */
export function passwordMistake(password: string): 'passwordLength' | 'passwordComposition' | null {
  if (password.length < SHORTEST_PASSWORD) return 'passwordLength'
  return /\p{L}/u.test(password) && /\d/.test(password) ? null : 'passwordComposition'
}

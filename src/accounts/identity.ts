const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/
const PHONE = /^(?:8|\+?7)\d{10}$/

const isEmail = (text: string) => EMAIL.test(text)

/** The number without what people put between its digits; null when it isn't one. */
export function readPhone(text: string): string | null {
  const phone = text.replace(/[\s()-]/g, '')
  return PHONE.test(phone) ? phone : null
}

/** What somebody signs in with, or null. */
export function readIdentity(text: string): { email: string } | { phone: string } | null {
  const given = text.trim()
  if (given.includes('@')) return isEmail(given) ? { email: given } : null
  const phone = readPhone(given)
  return phone ? { phone } : null
}

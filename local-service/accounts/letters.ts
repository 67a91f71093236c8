import { randomBytes, randomInt } from 'node:crypto'
import type { Service } from '../service'
import type { User } from '../state'

/** A letter. What people bring back from it is checked against this record. */
export interface Mail {
  to: string
  subject: string
  about: 'email' | 'email_change' | 'password' | 'administration'
  user_id: string
  /** The reset code or confirmation token that the letter carries. */
  token: string
  /** What an operator has written. */
  text?: string
  expires_at: string
}

const minutes = 60_000
const kinds = {
  email: { subject: 'Подтвердите email', page: '/email-verified?token=', life: 24 * 60 * minutes },
  email_change: {
    subject: 'Подтвердите новый email',
    page: '/email-verified?kind=email-change&token=',
    life: 24 * 60 * minutes,
  },
  password: { subject: 'Код для смены пароля', page: '', life: 15 * minutes },
}

/** Nobody delivers letters here: they are kept, and printed for whoever waits for them. */
export function sendLetter(
  { state, print }: Service,
  user: User,
  about: keyof typeof kinds,
  to = user.email,
): Mail {
  const { subject, page, life } = kinds[about]
  const letter: Mail = {
    to,
    subject,
    about,
    user_id: user.id,
    // People type the code of a new password, and click the other letters.
    token:
      about === 'password' ? String(randomInt(100_000, 1_000_000)) : randomBytes(32).toString('base64url'),
    expires_at: new Date(Date.now() + life).toISOString(),
  }
  state.mails.push(letter)
  print(`Letter to ${to}. ${subject}: ${page}${letter.token}`)
  return letter
}

export const isValid = (letter: Mail) => Date.parse(letter.expires_at) > Date.now()

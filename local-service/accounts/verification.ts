/*
 * Proves e-mail addresses by letters and phone numbers by a delayed confirmation. Both e-mail
 * flows share readLetter, and their handlers then compare the letter's receiver with what the
 * account holds now. A new address waits in pending_email until its link is opened, while the old
 * one stays in force. The phone flow sets its flags from a timer, and the status route reads them.
 */
import { randomBytes } from 'node:crypto'
import * as v from 'valibot'
import { email } from '../fields'
import { invalid, Refusal } from '../refusal'
import type { Service } from '../service'
import { isValid, sendLetter, type Mail } from './letters'
import { checkPassword } from './passwords'
import { accountOf } from './people'

const Token = v.object({ token: v.string() })
const EmailChange = v.object({ newEmail: email, currentPassword: v.string() })

const linkSeconds = 900
/**
 * Milliseconds for setTimeout, while linkSeconds goes to the client in seconds: 900 are 15
 * minutes.
 */
const confirmationMs = 6000

/** How people prove that an e-mail address and a phone number are theirs. */
export function verification(service: Service) {
  const { route, open, state, live, settings } = service

  /** The letter that a token came from, and its receiver. */
  function readLetter(about: Mail['about'], token: string) {
    // The kind is matched too, so a token for confirming an address can't complete a change of
    // address.
    const letter = state.mails.find(mail => mail.about === about && mail.token === token)
    const user = letter && state.users.get(letter.user_id)
    if (!user || !isValid(letter)) throw tokenInvalid()
    return { letter, user }
  }

  open('POST', '/auth/verify-email', Token, ({ input }) => {
    const { letter, user } = readLetter('email', input.token)
    // The address may have changed since the letter went out; then the letter proves nothing about
    // the present one.
    if (letter.to !== user.email) throw tokenInvalid()
    if (user.email_verified) return { status: 'already_verified' }
    user.email_verified = true
    return { status: 'verified' }
  })

  open('POST', '/auth/verify-email-change', Token, ({ input }) => {
    const { letter, user } = readLetter('email_change', input.token)
    // Must precede the next check: after a success pending_email is null and accountOf finds this
    // very user, so opening the link twice would be refused.
    if (letter.to === user.email) return { status: 'already_verified' }
    // accountOf doesn't look at pending addresses, so two people can wait for the same one;
    // whoever confirms first gets it, and the other is refused here.
    if (letter.to !== user.pending_email || accountOf(state, letter.to)) throw tokenInvalid()
    Object.assign(user, { email: letter.to, email_verified: true, pending_email: null })
    live.endSessions(user.id)
    return { status: 'verified' }
  })

  route('POST', '/auth/resend-verification', ({ user }) => {
    if (user.email_verified) return { status: 'already_verified' }
    sendLetter(service, user, 'email')
    return { status: 'sent' }
  })

  route('POST', '/auth/email-change/request', EmailChange, ({ user, input }) => {
    if (!checkPassword(input.currentPassword, user.hidden.password)) {
      throw new Refusal(403, 'EMAIL_CHANGE_PASSWORD_INVALID', 'Текущий пароль указан неверно')
    }
    if (input.newEmail === user.email) {
      throw invalid('Новый email должен отличаться от текущего', 'EMAIL_CHANGE_SAME_ADDRESS')
    }
    if (accountOf(state, input.newEmail)) {
      throw new Refusal(409, 'EMAIL_CHANGE_ADDRESS_UNAVAILABLE', 'Этот адрес нельзя использовать')
    }
    // A second request overwrites this, and the link sent to an earlier, different address stops
    // working.
    user.pending_email = input.newEmail
    const letter = sendLetter(service, user, 'email_change', input.newEmail)
    return {
      data: { pending_email: letter.to, pending_email_verification_expires: letter.expires_at },
    }
  })

  route('POST', '/telegram/verify/start', ({ user }) => {
    const { phone } = user
    if (!phone) throw invalid('Сначала укажите номер телефона в профиле', 'PHONE_MISSING')
    // No bot waits behind the link, so the confirmation comes by itself, for the number of this moment.
    setTimeout(() => {
      if (user.phone === phone) Object.assign(user, { phone_verified: true, telegram_verified: true })
    }, confirmationMs).unref()

    const botUsername = 'KivrelBot'
    const link = new URL(botUsername, `https://${settings.telegramHost}`)
    link.searchParams.set('start', randomBytes(32).toString('base64url'))
    return { data: { botLink: link.href, botUsername, expiresIn: linkSeconds } }
  })

  route('GET', '/telegram/verify/status', ({ user }) => ({
    data: { verified: user.telegram_verified, phoneVerified: user.phone_verified },
  }))
}

const tokenInvalid = () => invalid('Ссылка неверна или устарела', 'TOKEN_INVALID')

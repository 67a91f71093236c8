/*
 * Registers the routes by which a 'super_admin' reads, sets up, renews and turns off the second
 * factor. Everything is kept on the account: setup stores a pending secret, and enable turns it
 * into the active one once a code proves that the authenticator holds it. Enabling and renewing
 * both end in renewCodes, which replaces the recovery codes and closes the time for replacing a
 * lost authenticator.
 */
import { randomBytes } from 'node:crypto'
import * as v from 'valibot'
import { checkPassword } from '../../accounts/passwords'
import { Refusal, wrongState } from '../../refusal'
import type { Service } from '../../service'
import type { AdminAccount } from './administrator'
import { checkAgain, hasSecondFactor } from './secondFactor'
import { isCodeOf, newSecret } from './totp'

const PATH = '/admin/security/two-factor'
const SETUP_MS = 10 * 60_000

const Again = v.object({ password: v.string(), code: v.string() })

/** The second factor of an administrator: an authenticator, and codes for whoever has lost it. */
export function adminTwoFactor({ admin }: Service) {
  const owner = admin('super_admin')

  owner('GET', PATH, ({ admin }) => {
    const seconds = secondsToReplace(admin)
    return {
      enabled: hasSecondFactor(admin),
      recoveryCodesRemaining: admin.hidden.recovery_codes.length,
      ...(seconds > 0 && { recoverySetupExpiresInSeconds: seconds }),
    }
  })

  owner('POST', `${PATH}/setup`, v.object({ password: v.string() }), ({ admin, input }) => {
    // An active factor may be replaced only while replaceable_until lies ahead; otherwise it has
    // to be disabled first, which takes a code.
    if (hasSecondFactor(admin) && secondsToReplace(admin) <= 0) throw wrongState()
    if (!checkPassword(input.password, admin.hidden.password)) {
      throw new Refusal(403, 'REAUTH_FAILED', 'Неверный пароль')
    }
    const secret = newSecret()
    // The active secret stays in force until enable succeeds. Another setup overwrites the pending
    // secret, so only the latest one can be confirmed.
    admin.hidden.totp_setup = { secret, until: Date.now() + SETUP_MS }
    const account = encodeURIComponent(admin.username)
    return { otpauthUrl: `otpauth://totp/Kivrel:${account}?secret=${secret}&issuer=Kivrel`, secret }
  })

  owner('POST', `${PATH}/enable`, v.object({ code: v.string() }), ({ admin, input }) => {
    const { hidden } = admin
    const setup = hidden.totp_setup
    if (!setup || setup.until < Date.now()) throw wrongState()
    // A wrong code changes nothing, so the same pending secret can be tried again until its ten
    // minutes are over.
    if (!isCodeOf(setup.secret, input.code)) {
      throw new Refusal(403, 'TWO_FACTOR_INVALID', 'Неверный код подтверждения')
    }
    admin.two_factor_code = null
    hidden.totp_secret = setup.secret
    hidden.totp_setup = null
    return renewCodes(hidden)
  })

  owner('POST', `${PATH}/recovery-codes`, Again, ({ admin, input }) => {
    if (!hasSecondFactor(admin)) throw wrongState()
    checkAgain(admin, input.password, input.code)
    return renewCodes(admin.hidden)
  })

  owner('POST', `${PATH}/disable`, Again, ({ admin, input }) => {
    if (!hasSecondFactor(admin)) throw wrongState()
    checkAgain(admin, input.password, input.code)
    admin.two_factor_code = null
    // The pending setup goes too, because enable asks for no password and could otherwise still
    // complete it.
    Object.assign(admin.hidden, {
      totp_secret: null,
      totp_setup: null,
      recovery_codes: [],
      replaceable_until: 0,
    })
  })
}

/**
 * Rounds up, so 299.2 seconds left show as 300; zero or less means that the time is over.
 */
const secondsToReplace = ({ hidden }: AdminAccount) =>
  Math.ceil((hidden.replaceable_until - Date.now()) / 1000)

/** With a new set the way for whoever has lost the authenticator is closed. */
function renewCodes(hidden: AdminAccount['hidden']) {
  // 16 random bytes give 32 hex digits, split into four groups of eight joined by dashes.
  const newCode = () => randomBytes(16).toString('hex').toUpperCase().match(/.{8}/g)!.join('-')
  hidden.recovery_codes = Array.from({ length: 10 }, newCode)
  hidden.replaceable_until = 0
  return { recoveryCodes: hidden.recovery_codes }
}

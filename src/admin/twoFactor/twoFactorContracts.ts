import * as v from 'valibot'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'

const CODE = 'ADMIN_TWO_FACTOR_CONTRACT_INVALID'

const State = defineContract(
  CODE,
  object({
    enabled: v.optional(v.unknown()),
    recoveryCodesRemaining: v.fallback(wholeNumber, 0),
    recoverySetupExpiresInSeconds: v.fallback(wholeNumber, 0),
  }),
)

export interface Protection {
  isOn: boolean
  codesLeft: number
  /** Until then the authenticator can be replaced, in milliseconds since the epoch; 0 when it can't. */
  replaceableUntil: number
}

export function parseProtection(reply: unknown): Protection {
  const { enabled, recoveryCodesRemaining, recoverySetupExpiresInSeconds } = State.read(reply)
  return {
    isOn: enabled === true,
    codesLeft: recoveryCodesRemaining,
    replaceableUntil: recoverySetupExpiresInSeconds && Date.now() + recoverySetupExpiresInSeconds * 1000,
  }
}

/** What an authenticator application is set up with: as an address for the camera, and its key to be typed. */
const Authenticator = object({
  otpauthUrl: v.pipe(v.string(), v.startsWith('otpauth://totp/')),
  secret: v.pipe(v.string(), v.nonEmpty()),
})
export type Authenticator = v.InferOutput<typeof Authenticator>
export const parseAuthenticator = defineContract(CODE, Authenticator).read

const Codes = defineContract(
  CODE,
  object({
    recoveryCodes: v.pipe(
      v.array(v.pipe(v.string(), v.regex(/^[\dA-F]{8}(-[\dA-F]{8}){3}$/))),
      v.length(10),
      v.check(codes => new Set(codes).size === codes.length),
    ),
  }),
)
export const parseRecoveryCodes = (reply: unknown) => Codes.read(reply).recoveryCodes

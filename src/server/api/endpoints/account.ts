import type { User } from '../../auth/user'
import { REDEMPTION_KEY_PATTERN, REWARD_ID_PATTERN } from '../../premiumRedemption'
import type { PushCredentialSnapshot } from '../../push/webPushCredential'
import { form } from '../form'
import {
  anonymous,
  body,
  keyed,
  noRefresh,
  noRetry,
  seconds,
  withToken,
  type Abortable,
  type RequestOptions,
} from '../requestOptions'
import { DELETE, GET, PATCH, POST } from '../send'

/** What a person signs in with: an e-mail address, a phone number, or either of them as `login`. */
export interface SignInCredentials {
  email?: string
  phone?: string
  login?: string
  password: string
}

export interface RegistrationForm {
  full_name: string
  phone: string
  email: string
  password: string
}

interface AdminCredentials {
  username: string
  password: string
  twoFactorCode?: string
  recoveryCode?: string
}

interface LogoutOptions {
  authToken?: string
  /** Ends the push messages to this device as well. */
  pushRegistration?: PushCredentialSnapshot
}

/** Signing in and out, the person's own account, and what others see of it. */
export const accountApi = {
  register: (data: RegistrationForm, options?: Abortable) =>
    POST`/auth/register`(body(data), anonymous, noRefresh, options),
  login: (credentials: SignInCredentials, options?: Abortable) =>
    POST`/auth/login`(formEncoded(credentials), anonymous, noRefresh, options),
  getMe: () => GET`/auth/me`(),
  /** Spends the refresh token. For a minute the service gives the same reply again to whoever has lost it. */
  refreshToken: (refreshToken: string) => POST`/auth/refresh`(body({ refreshToken }), { retrySafe: true }),
  logoutSession: async (refreshToken: string | null, { authToken, pushRegistration }: LogoutOptions = {}) => {
    const ending = { refreshToken: refreshToken ?? '', push_registration: pushRegistration }
    return POST`/auth/logout`(body(ending), withToken(authToken), noRefresh, seconds(12), noRetry)
  },
  changePassword: (currentPassword: string, newPassword: string) =>
    POST`/auth/change-password`(body({ currentPassword, newPassword })),
  deleteAccount: async (password: string, confirmation: string, { authToken }: { authToken: string }) =>
    DELETE`/auth/account`(body({ password, confirmation }), withToken(authToken ?? ''), noRetry),
  forgotPassword: (email: string, options?: Abortable) =>
    POST`/auth/forgot-password`(body({ email }), anonymous, noRefresh, options),
  resetPassword: (code: string, newPassword: string, email: string, options?: Abortable) =>
    POST`/auth/reset-password`(body({ code, newPassword, email }), anonymous, noRefresh, options),
  adminLogin: (credentials: AdminCredentials, options?: Abortable) =>
    POST`/admin/login`(body(credentials), anonymous, noRefresh, options),

  resendVerificationEmail: () => POST`/auth/resend-verification`(),
  verifyEmail: (token: string) => POST`/auth/verify-email`(body({ token })),
  requestEmailChange: (newEmail: string, currentPassword: string) =>
    POST`/auth/email-change/request`(body({ newEmail, currentPassword }), noRefresh),
  verifyEmailChange: (token: string) => POST`/auth/verify-email-change`(body({ token })),
  startTelegramVerification: () => POST`/telegram/verify/start`(),
  getTelegramVerificationStatus: () => GET`/telegram/verify/status`(),

  updateProfile: (changes: Partial<User>) => PATCH`/auth/profile`(body(changes)),
  uploadAvatar: (file: Blob) => POST`/upload/avatar`(form({ avatar: file }), seconds(120)),
  uploadCarPhoto: (formData: FormData) => POST`/upload/car-photo`(body(formData), seconds(120)),
  uploadImage: (file: Blob) => POST`/upload/image`(form({ image: file }), seconds(120)),
  /** Somebody looks at the photo before the licence counts. */
  uploadLicence: (license_photo_url: string) => POST`/users/upload-license`(body({ license_photo_url })),
  getPublicUserProfile: (userId: string, options?: Abortable) => GET`/users/${userId}/public`(options),
  startDirectChatWithUser: (userId: string, options?: Abortable) =>
    POST`/users/${userId}/chat`(body({}), options),
  getUserFavorites: (options?: Abortable) => GET`/users/favorites`(options),
  getUserFavoriteStatus: (userId: string, options?: Abortable) => GET`/users/${userId}/is-favorite`(options),
  addUserFavorite: (userId: string, options?: Abortable) =>
    POST`/users/${userId}/favorite`(body({}), options),
  removeUserFavorite: (userId: string, options?: Abortable) => DELETE`/users/${userId}/favorite`(options),

  getRewards: (options?: Abortable) => GET`/users/rewards`(options),
  redeemPremiumReward: async (rewardId: string, idempotencyKey: string, options?: Abortable) => {
    const redemption = checkedRedemption(rewardId, idempotencyKey)
    const patient = { retrySafe: true, resetTimeout: true }
    return POST`/users/rewards/redeem`(body(redemption), keyed(redemption.idempotencyKey), patient, options)
  },
}

function formEncoded({ email, phone, login, password }: SignInCredentials): RequestOptions {
  const named = login && { [login.includes('@') ? 'email' : 'phone']: login }
  const given = Object.entries({ email, phone, ...named, password }).filter(([, value]) => value)
  return {
    data: new URLSearchParams(given as [string, string][]),
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
  }
}

function checkedRedemption(rewardId: string, idempotencyKey: string) {
  const redemption = { rewardId: rewardId.trim(), idempotencyKey: idempotencyKey.trim() }
  if (!REWARD_ID_PATTERN.test(redemption.rewardId)) throw new TypeError('Premium reward id is invalid')
  if (!REDEMPTION_KEY_PATTERN.test(redemption.idempotencyKey))
    throw new TypeError('Premium redemption idempotency key is invalid')
  return redemption
}

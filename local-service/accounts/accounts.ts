import * as v from 'valibot'
import { takeBackVoices } from '../admin/system/anchors'
import { casesOf, deleteCase } from '../assistant/cases/case'
import { groupsOf, leaveGroup } from '../chat/groups'
import { email, newPassword, phone } from '../fields'
import { invalid, Refusal, signedOut } from '../refusal'
import { callOff, cancelRequest, isOver, withdraw } from '../requests/road'
import type { Service } from '../service'
import type { State, User } from '../state'
import { isValid, sendLetter } from './letters'
import { checkPassword, hashPassword } from './passwords'
import { accountOf, newUser, ownRecord } from './people'
import { revokePush } from './startUp'

const nameLength = 'Имя должно быть от 2 до 100 символов'
const Registration = v.object({
  full_name: v.pipe(v.string(), v.trim(), v.minLength(2, nameLength), v.maxLength(100, nameLength)),
  phone,
  email,
  password: newPassword,
  /** Whose invitation it was. */
  referral_code: v.nullish(v.string()),
  utm_source: v.nullish(v.string(), null),
  utm_medium: v.nullish(v.string(), null),
  utm_campaign: v.nullish(v.string(), null),
})
const Login = v.union(
  [v.object({ email, password: v.string() }), v.object({ phone, password: v.string() })],
  'Укажите email или номер телефона и пароль',
)
const SignOut = v.object({ refreshToken: v.nullish(v.string()), push_registration: v.optional(v.unknown()) })
const PasswordReset = v.object({ code: v.string(), newPassword, email })
const PasswordChange = v.object({ currentPassword: v.string(), newPassword })
const Deletion = v.object({ password: v.optional(v.string(), ''), confirmation: v.optional(v.string()) })

/** Accounts from their registration to their deletion, and the sign-ins between. */
export function accounts(service: Service) {
  const { route, open, state, tokens, live, settings } = service

  const signIn = (user: User) => ({ user: ownRecord(user), ...tokens.signIn(user.id) })

  open('POST', '/auth/register', Registration, ({ input }) => {
    if (!state.config.registrationOpen) {
      throw new Refusal(403, 'REGISTRATION_CLOSED', 'Регистрация временно закрыта')
    }
    const { password, referral_code: invitation, utm_source, utm_medium, utm_campaign, ...fields } = input
    if (accountOf(state, fields.email)) throw emailExists()
    if (accountOf(state, fields.phone)) throw phoneExists()

    const user = newUser(fields, password)
    const code = invitation?.trim().toUpperCase()
    user.hidden.invited_by = [...state.users.values()].find(other => other.referral_code === code)?.id ?? null
    user.hidden.campaign = { source: utm_source, medium: utm_medium, campaign: utm_campaign }
    state.users.set(user.id, user)

    sendLetter(service, user, 'email')
    return { data: { ...signIn(user), emailVerificationSent: true } }
  })

  open('POST', '/auth/login', Login, ({ input }) => {
    const user = accountOf(state, 'email' in input ? input.email : input.phone)
    if (!user || !checkPassword(input.password, user.hidden.password)) {
      throw new Refusal(401, 'INVALID_CREDENTIALS', 'Неверный email, номер телефона или пароль')
    }
    if (!user.is_active) throw new Refusal(403, 'ACCOUNT_DISABLED', 'Аккаунт отключён')
    return { data: signIn(user) }
  })

  open('POST', '/auth/refresh', v.object({ refreshToken: v.string() }), ({ input }) => {
    const pair = tokens.refresh(input.refreshToken)
    if (!pair) throw signedOut('REFRESH_TOKEN_INVALID')
    return { data: pair }
  })

  route('GET', '/auth/me', ({ user }) => ({ data: { user: ownRecord(user) } }))

  open('POST', '/auth/logout', SignOut, ({ input, bearer }) => {
    const session =
      tokens.sessionToEnd(input.refreshToken ?? undefined, 'refresh') ?? tokens.sessionToEnd(bearer, 'access')
    if (session) live.endSession(session)
    revokePush(state, input.push_registration)
  })

  open('POST', '/auth/forgot-password', v.object({ email }), ({ input }) => {
    const user = accountOf(state, input.email)
    if (user) sendLetter(service, user, 'password')
    return { message: 'Если такой аккаунт есть, мы отправили на его email код для смены пароля' }
  })

  open('POST', '/auth/reset-password', PasswordReset, ({ input }) => {
    // A newer letter replaces the code of an older one.
    const letter = state.mails.findLast(mail => mail.about === 'password' && mail.to === input.email)
    const user = accountOf(state, input.email)
    if (!user || letter?.token !== input.code || !isValid(letter)) {
      throw invalid('Код недействителен или устарел', 'RESET_CODE_INVALID')
    }
    letter.expires_at = new Date().toISOString()
    user.hidden.password = hashPassword(input.newPassword)
    live.endSessions(user.id)
    return { message: 'Пароль изменён, войдите с новым паролем' }
  })

  route('POST', '/auth/change-password', PasswordChange, ({ user, session, input }) => {
    if (!checkPassword(input.currentPassword, user.hidden.password)) {
      throw invalid('Неверный текущий пароль', 'CURRENT_PASSWORD_INVALID')
    }
    user.hidden.password = hashPassword(input.newPassword)
    live.endSessions(user.id, session)
    return { message: 'Пароль изменён' }
  })

  route('DELETE', '/auth/account', Deletion, ({ user, input }) => {
    if (input.confirmation !== settings.deletionPhrase) {
      throw invalid('Введите фразу подтверждения без изменений', 'ACCOUNT_DELETION_CONFIRMATION_REQUIRED')
    }
    if (!user.is_active) throw new Refusal(404, 'ACCOUNT_NOT_FOUND', 'Аккаунт уже удалён или не найден')
    if (!checkPassword(input.password, user.hidden.password)) {
      throw new Refusal(403, 'ACCOUNT_DELETION_REAUTH_FAILED', 'Неверный текущий пароль')
    }
    deleteAccount(service, user)
  })
}

/** Takes away all that is personal, and whatever others would still wait for. */
export function deleteAccount(service: Service, user: User) {
  const { state } = service
  forget(state, user)
  for (const request of state.requests.values()) {
    if (request.user_id === user.id && !isOver(request))
      cancelRequest(service, request, 'Автор заявки удалил аккаунт')
  }
  for (const chat of groupsOf(state, user)) leaveGroup(service, chat, user)
  setAccess(service, user, false)
}

/** Whoever is blocked is signed out everywhere. */
export function setAccess(service: Service, user: User, is_active: boolean) {
  const { state, live } = service
  user.is_active = is_active
  if (is_active) return
  live.endSessions(user.id)
  for (const request of state.requests.values()) {
    // Nobody may wait at the roadside for a helper who is gone.
    if (request.helper_id === user.id && !isOver(request) && !request.helper_marked_done)
      callOff(service, request, 'Помощник больше не может приехать')
  }
  for (const response of state.responses.values()) {
    if (response.helper_id === user.id && response.status === 'pending') withdraw(service, response)
  }
}

/** Requests and ratings go on naming a deleted user, so the record stays, without anything personal. */
function forget(state: State, user: User) {
  const { id, created_at } = user
  const nobody = {
    id,
    created_at,
    full_name: 'Удалённый пользователь',
    email: '',
    phone: '',
    is_active: false,
  }
  Object.assign(user, newUser(nobody, ''))

  for (const { id, user_id, friend_id } of state.friendships.values()) {
    if (user_id === user.id || friend_id === user.id) state.friendships.delete(id)
  }
  state.favourites = state.favourites.filter(
    ({ user_id, helper_id }) => user_id !== user.id && helper_id !== user.id,
  )
  for (const record of casesOf(state, user)) deleteCase(state, record)
  takeBackVoices(state, user.id)
}

export const emailExists = () => new Refusal(409, 'EMAIL_EXISTS', 'Аккаунт с таким email уже существует')
export const phoneExists = () =>
  new Refusal(409, 'PHONE_EXISTS', 'Аккаунт с таким номером телефона уже существует')

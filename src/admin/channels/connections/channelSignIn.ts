import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { parseUrl } from '@/lib/parseUrl'
import { sessionStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import type { OAuthProvider } from './oauthProvider'

/* The way to the page where the channel asks people, and back: by its `state` an answer is known to be theirs. */

/** 32 random bytes as text. */
export const base64UrlToken = v.pipe(v.string(), v.regex(/^[\w-]{43}$/))
export const textWithoutSpaces = (longest: number) =>
  v.pipe(v.string(), v.maxLength(longest), v.regex(/^[^\s\p{Cc}]+$/u))

/** What comes back with every answer that isn’t a refusal. */
export const commonCallbackFields = {
  code: textWithoutSpaces(8192),
  state: base64UrlToken,
  error: v.optional(v.never()),
}

const AuthorizeReply = v.object({
  auth_url: v.string(),
  state: base64UrlToken,
  expires_in: v.pipe(v.number(), v.safeInteger(), v.minValue(1), v.maxValue(600)),
})
const Pending = v.object({ state: base64UrlToken, expiresAt: v.pipe(v.number(), v.safeInteger()) })

const failure = ({ name }: OAuthProvider, reason: string) =>
  codedError(`${name.toUpperCase()}_OAUTH_${reason}`)

/** Where the service sends people to sign in, if it is the channel’s own page and leads back to this site. */
export function parseAuthorizeReply(account: OAuthProvider, reply: unknown) {
  const { success, output } = v.safeParse(AuthorizeReply, reply)
  const address = parseUrl(success ? output.auth_url : '')
  const parameters = new URLSearchParams(address?.search)
  const back = parseUrl(parameters.get('redirect_uri') ?? '')
  if (
    !success ||
    !back ||
    address?.href !== account.signIn.page + address?.search ||
    parameters.get('state') !== output.state ||
    !account.signIn.accepts(parameters)
  ) {
    throw failure(account, 'INVALID_RESPONSE')
  }
  const end = account.name === 'vk' ? back.origin + back.pathname : back.href // that of VK may say more
  if (end !== `${location.origin}/${account.name}-auth-callback`) throw failure(account, 'WEB_REQUIRED')
  return { address: address.href, state: output.state, expiresAt: Date.now() + output.expires_in * 1000 }
}

/** `pending` is written on leaving, `callback` by the page that the channel sends people back to. */
const keysOf = ({ name }: OAuthProvider) => ({
  pending: `kivrel:${name}:pending`,
  callback: `kivrel:${name}:callback`,
})

export function leaveForSignIn(account: OAuthProvider, reply: unknown) {
  const { address, ...pending } = parseAuthorizeReply(account, reply)
  const keys = keysOf(account)
  sessionStore.remove(keys.callback)
  sessionStore.write(keys.pending, JSON.stringify(pending))
  location.assign(address)
}

/** What somebody who comes back from the channel brings along. It counts only once, whatever becomes of it. */
export function takeStoredCallback(account: OAuthProvider) {
  const keys = keysOf(account)
  const callback = sessionStore.read(keys.callback)
  if (typeof callback !== 'string') return null
  const taken = { callback, pending: sessionStore.read(keys.pending) }
  sessionStore.remove(keys.callback)
  sessionStore.remove(keys.pending)
  return taken
}

/** What the channel has answered, if it is the answer that is waited for. */
export function parseCallback(
  account: OAuthProvider,
  taken: NonNullable<ReturnType<typeof takeStoredCallback>>,
) {
  const callback = read(taken.callback, 16_000)
  const pending = v.safeParse(Pending, read(taken.pending, 1000))
  if (pending.success && asRecord(callback).error === 'INSTAGRAM_OAUTH_ACCESS_DENIED') {
    throw failure(account, 'ACCESS_DENIED')
  }
  const answer = v.safeParse(account.signIn.callback, callback)
  const isExpected =
    pending.success &&
    pending.output.expiresAt > Date.now() &&
    answer.success &&
    answer.output.state === pending.output.state
  if (!isExpected) throw failure(account, 'INVALID_CALLBACK')
  return answer.output
}
const read = (text: string | null | undefined, longest: number) =>
  text && text.length <= longest ? parseJson(text) : null

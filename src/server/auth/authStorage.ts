import { localStore, sessionStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { clearLocationPrivacyKeys } from '../locationPrivacy'
import { normalizeAccountId, readTokenIdentity, readTokenUserId } from './tokens'
import { normalizeUser, type User } from './user'

/** A sign-in lies on the device when it is to be remembered, else in the tab. Tabs share only the device's. */
export type AuthPlace = 'persistent' | 'session'

const STORES = { persistent: localStore, session: sessionStore }
export const STORED_USER = 'user'
export const SIGN_IN_KEYS = ['token', 'refreshToken', STORED_USER] as const
/** Earlier versions left a second copy of the token in browsers. */
const OLD_TOKEN_COPY = 'secure_auth_token'
const KEYS = { persistent: [...SIGN_IN_KEYS, OLD_TOKEN_COPY], session: SIGN_IN_KEYS }
export const REMEMBER_ME = 'rememberMe'

interface AuthStorageRecord {
  /** Whether the storage could be read. */
  readonly confirmed: boolean
  readonly token: string | null
  readonly refreshToken: string | null
  readonly user: string | null
}

export function readAuthStorageRecord(place: AuthPlace): AuthStorageRecord {
  const [token, refreshToken, user] = SIGN_IN_KEYS.map(STORES[place].read)
  if ([token, refreshToken, user].includes(undefined)) {
    return { confirmed: false, token: null, refreshToken: null, user: null }
  }
  return {
    confirmed: true,
    token: token?.trim() || null,
    refreshToken: refreshToken?.trim() || null,
    user: user?.trim() || null,
  }
}

export function readRememberMePreference(byDefault = false): boolean {
  const stored = localStore.read(REMEMBER_ME)
  return stored === 'true' || (stored !== 'false' && byDefault)
}

export const authPlaceFor = (rememberMe: boolean): AuthPlace => (rememberMe ? 'persistent' : 'session')

/** Where the present sign-in lies: a token of this tab's own wins, then what the person chose at sign-in. */
export function currentAuthPlace(): AuthPlace {
  if (readAuthStorageRecord('session').token) return 'session'
  const { token, refreshToken, user } = readAuthStorageRecord('persistent')
  return authPlaceFor(readRememberMePreference(Boolean(token || refreshToken || user)))
}

/**
 * Which sign-in a token belongs to. Its tokens change with every renewal, in this tab or another; the user id
 * and the sign-in id inside them stay.
 */
export function readTokenSignIn(token: string | null | undefined): string | null {
  const identity = readTokenIdentity(token)
  return identity ? `${identity.userId} ${identity.sessionId}` : (token ?? null)
}

export interface StoredSignIn extends AuthStorageRecord {
  place: AuthPlace
}

/**
 * The sign-in of this token as it is stored now, perhaps renewed by another tab: null when it isn't stored,
 * undefined when the storages can't tell.
 */
export function findStoredSignIn(token: string): StoredSignIn | null | undefined {
  const places: AuthPlace[] = [currentAuthPlace(), 'session', 'persistent']
  const records = places.map(place => ({ place, ...readAuthStorageRecord(place) }))
  const found = records.find(record => ownerOf(record) === readTokenSignIn(token))
  return found ?? (records.every(record => record.confirmed) ? null : undefined)
}

const ownerOf = ({ token, refreshToken }: AuthStorageRecord) => readTokenSignIn(token ?? refreshToken)

/**
 * The token that this page sends. Every reader answers for it, whatever another tab has stored meanwhile.
 * Undefined until the first claim.
 */
let claimed: string | null | undefined
/** Set while the page has nothing but a refresh token that it found at its start. */
let startRefreshToken: string | null = null

export function claimAuthToken(token: string | null) {
  claimed = token?.trim() || null
  startRefreshToken = null
}

/** Claims the token that was stored when the page opened; undefined when the storage can't be read. */
export function claimStoredToken(): string | null | undefined {
  if (claimed !== undefined) return claimed
  const place = currentAuthPlace()
  const { confirmed, token, refreshToken } = readAuthStorageRecord(place)
  claimAuthToken(token)
  if (!token) startRefreshToken = refreshToken
  // Sign-ins of earlier versions came without a choice. Whoever hasn't signed in yet has made none.
  if (place === 'persistent' && localStore.read(REMEMBER_ME) === null) localStore.write(REMEMBER_ME, 'true')
  return confirmed ? token : undefined
}

/** The access token of this page's sign-in. */
export function getAuthToken(): string | null {
  return claimed === undefined ? readAuthStorageRecord(currentAuthPlace()).token : claimed
}

/** This page's sign-in as it is stored now. */
export function getCurrentSignIn(): StoredSignIn | null {
  if (claimed === undefined) {
    const place = currentAuthPlace()
    return { place, ...readAuthStorageRecord(place) }
  }
  const token = claimed ?? startRefreshToken
  return (token && findStoredSignIn(token)) || null
}

export const getRefreshToken = (): string | null => getCurrentSignIn()?.refreshToken ?? null

/** The signed-in person as the device remembers them. */
export const getStoredUser = (): User | null =>
  claimed === null ? null : parseUser(getCurrentSignIn()?.user)

export function parseUser(text: string | null | undefined): User | null {
  const user = parseJson(text)
  return Array.isArray(user) ? null : normalizeUser(user)
}

/** Writes the given parts and leaves the others as they are; false when a text could not be stored. */
export function writeAuthStorage(
  place: AuthPlace,
  parts: { [key in (typeof SIGN_IN_KEYS)[number]]?: string | null },
) {
  return Object.entries(parts).every(([key, text]) => !text || STORES[place].write(key, text))
}

const removeAuthKeys = (place: AuthPlace) => KEYS[place].map(STORES[place].remove).every(Boolean)

/** Removes every sign-in from this device and tab, and the places that came with it. */
export function clearAllAuthStorage(): boolean {
  clearLocationPrivacyKeys()
  return [removeAuthKeys('persistent'), removeAuthKeys('session')].every(Boolean)
}

/** "empty": nothing is left there. "other": somebody else's sign-in lies there, and was left alone. */
type Cleared = 'empty' | 'other' | 'unconfirmed'

/** Removes this sign-in from a storage, whatever its tokens are by now. */
export function clearStoredSignIn(place: AuthPlace, signIn: string | null): Cleared {
  const record = readAuthStorageRecord(place)
  if (!record.confirmed) return 'unconfirmed'
  const owner = ownerOf(record)
  if (!owner || owner === signIn) return removeAuthKeys(place) ? 'empty' : 'unconfirmed'
  if (place === 'persistent' && readTokenSignIn(localStore.read(OLD_TOKEN_COPY)) === signIn)
    localStore.remove(OLD_TOKEN_COPY)
  return 'other'
}

/** The accounts that a storage names: one at most, unless something went wrong. Null when it can't be told. */
export function readStoredAccountIds(place: AuthPlace): string[] | null {
  const { confirmed, token, refreshToken, user } = readAuthStorageRecord(place)
  const oldCopy = place === 'persistent' ? localStore.read(OLD_TOKEN_COPY) : null
  const tokens = [token, refreshToken, oldCopy].filter(Boolean)
  const person = normalizeAccountId(parseUser(user)?.id)
  const accounts = new Set([person, ...tokens.map(readTokenUserId)].filter(account => account !== null))
  const unclear = (user && !person) || (tokens.length > 0 && !accounts.size)
  return confirmed && !unclear ? [...accounts] : null
}

/** Removes what a deleted account has left; a storage of another account, or of nobody, stays as it is. */
export function clearAccountAuthStorage(place: AuthPlace, accountId: string): boolean {
  const accounts = readStoredAccountIds(place)
  if (!accounts || accounts.length > 1) return false
  return accounts[0] !== accountId || removeAuthKeys(place)
}

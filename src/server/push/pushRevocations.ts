/*
 * Makes the push service stop sending to installations, in two ways. Under a token, entries
 * recorded in local storage are asked for one after the other by a flush, and leave the list once
 * the service agrees. With an installation's own credential, a revocation is sent directly,
 * without a token and without touching the list. Both go through `send`, which turns every failure
 * into false, so an unreachable service doesn't make the caller fail. Changes to the list read it
 * anew and write it back whole.
 */
import { isCount, parseJson } from '@/lib/unknown'
import { localStore } from '@/lib/safeStorage'
import { buildApiUrl } from '../apiAddress'
import { logger } from '../logger'
import { tokenUserId } from '../auth/tokens'
import { askPushService, type PushRequest } from './askPushService'
import { isPushCredential, type PushCredentialSnapshot } from './webPushCredential'

/** Installations whose push messages the service still has to end. */
const KEY = 'kivrel_pending_push_revocations_v1'
/**
 * On a ninth installation the oldest record is given up.
 */
const KEPT = 8
const KEPT_MS = 30 * 24 * 60 * 60_000
/** Short, because signing in or out waits for revocations, and they can be tried again. */
export const REVOCATION_TIMEOUT_MS = 2500

/** Where a device is registered, and where whoever is signed in ends that. */
export const pushRegistrationUrl = () => buildApiUrl('users/fcm-token')

/**
 * One installation to revoke for one person. The `id` joins person, platform and installation, so
 * the same device can wait once for each of several people.
 */
interface PendingRevocation {
  id: string
  user_id: string
  installation_id: string
  platform: string
  /**
   * Milliseconds since the epoch. Besides the age, it tells a record from a later one with the
   * same `id`.
   */
  created_at: number
  application_id?: string
  lifecycle_generation?: number
}

const isText = (value: unknown): value is string => typeof value === 'string'

/**
 * Reads the list and leaves out entries that are incomplete or expired; they vanish from storage
 * with the next write. A list that can't be parsed counts as empty.
 */
function readPending(): PendingRevocation[] {
  const stored = parseJson(localStore.read(KEY))
  if (!Array.isArray(stored)) return []
  return stored.flatMap(entry => {
    const { id, user_id, installation_id, platform, created_at, application_id, lifecycle_generation } =
      entry ?? {}
    const complete = [id, user_id, installation_id, platform].every(isText)
    if (!complete || !Number.isFinite(created_at) || Date.now() - created_at > KEPT_MS) return []
    // Built field by field, so unknown properties are dropped, and an optional field of the wrong
    // type is lost without losing the entry.
    return {
      id,
      user_id,
      installation_id,
      platform,
      created_at,
      ...(isText(application_id) && { application_id }),
      ...(isCount(lifecycle_generation) && { lifecycle_generation }),
    }
  })
}

const writePending = (pending: PendingRevocation[]) => localStore.write(KEY, JSON.stringify(pending))

export function recordPendingPushRevocation({
  userId,
  registrationMetadata: { installation_id, platform, application_id },
  lifecycleGeneration,
}: {
  userId: string | null
  registrationMetadata: { installation_id?: string; platform?: string; application_id?: unknown }
  lifecycleGeneration?: number | null
}): PendingRevocation | null {
  // Null means that nothing was recorded, be it for want of an id here or because the storage
  // refused below.
  if (!userId || !installation_id || !platform) return null
  const entry: PendingRevocation = {
    id: [userId, platform, installation_id].join(':'),
    user_id: userId,
    installation_id,
    platform,
    created_at: Date.now(),
    ...(isText(application_id) && { application_id }),
    ...(isCount(lifecycleGeneration) && { lifecycle_generation: lifecycleGeneration }),
  }
  // Taking out the earlier record and appending the new one keeps the list ordered from oldest to
  // newest, which `slice` relies on to drop from the front.
  const others = readPending().filter(({ id }) => id !== entry.id)
  return writePending([...others, entry].slice(-KEPT)) ? entry : null
}

/** True when none of this person's is left. */
export function removePendingPushRevocationsOf(userId: string): boolean {
  return writePending(readPending().filter(entry => entry.user_id !== userId))
}

/** Asks the service once more for everything that it still owes the person of this token. */
export async function flushPendingPushRevocations({
  authToken,
  apiUrl = pushRegistrationUrl(),
  pushCredential,
  credentialInstallationId,
  lifecycleGeneration,
}: {
  authToken: string | null
  apiUrl?: string
  pushCredential?: string | null
  /**
   * The installation that `pushCredential` and `lifecycleGeneration` belong to; they are left out
   * of requests for any other.
   */
  credentialInstallationId?: string | null
  lifecycleGeneration?: number | null
}) {
  const userId = tokenUserId(authToken)
  // A token without a user id makes nothing due, so no request is sent.
  const due = readPending().filter(entry => userId && entry.user_id === userId)
  const revoked: PendingRevocation[] = []
  // One at a time, each with its own deadline: eight entries and a silent service take 8 × 2500
  // ms, or 20 seconds.
  for (const entry of due) {
    const { installation_id, platform, application_id } = entry
    const credentialFits = installation_id === credentialInstallationId
    // Only a fallback: a generation stored with the entry wins. Where neither is known the field
    // is undefined, and `JSON.stringify` omits it.
    const knownGeneration = credentialFits && isCount(lifecycleGeneration) ? lifecycleGeneration : undefined
    const ended = await send('DELETE', apiUrl, {
      limitMs: REVOCATION_TIMEOUT_MS,
      authToken,
      body: {
        installation_id,
        platform,
        application_id,
        lifecycle_generation: entry.lifecycle_generation ?? knownGeneration,
        push_credential: (credentialFits && pushCredential) || undefined,
      },
    })
    if (ended) revoked.push(entry)
  }
  // Read anew: others may have been recorded meanwhile, the same installation included.
  const isRevoked = ({ id, created_at }: PendingRevocation) =>
    revoked.some(entry => entry.id === id && entry.created_at === created_at)
  const left = readPending().filter(entry => !isRevoked(entry))
  writePending(left)
  // `remaining` counts the entries of everybody, the other two only those of this person.
  return { attempted: due.length, revoked: revoked.length, remaining: left.length }
}

/** Ends push messages to an installation on the strength of its credential. */
export async function revokePushInstallation({
  apiUrl = buildApiUrl('push/installations/revoke'),
  snapshot,
  attempts = 2,
}: {
  apiUrl?: string
  snapshot: PushCredentialSnapshot | null
  attempts?: number
}): Promise<boolean> {
  // Without a credential there is nothing to end, which counts as success.
  if (!snapshot) return true
  const { installation_id, platform = 'web', application_id, push_credential } = snapshot
  // A malformed credential fails at once, without a request.
  if (!apiUrl || !installation_id || !isPushCredential(push_credential)) return false
  const body = { installation_id, platform, application_id, push_credential }
  // Zero or negative `attempts` still means one try. The tries follow without a pause, so the
  // default two take at most about five seconds.
  for (let tried = 0; tried < Math.max(1, attempts); tried++) {
    if (await send('POST', apiUrl, { limitMs: REVOCATION_TIMEOUT_MS, body })) return true
  }
  return false
}

/**
 * False covers a lost connection, a refusal and a passed deadline alike; the caller can't tell
 * them apart.
 */
async function send(method: string, url: string, request: PushRequest): Promise<boolean> {
  try {
    await askPushService(method, url, request)
    return true
  } catch {
    logger.warn('A push installation could not be revoked')
    return false
  }
}

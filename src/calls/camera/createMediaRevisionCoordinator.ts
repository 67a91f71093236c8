import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { localStore } from '@/lib/safeStorage'

export type MediaAction = 'video_enabled' | 'video_disabled' | 'camera_flipped'

const Revision = v.pipe(v.number(), v.safeInteger(), v.minValue(1))
const OperationId = v.pipe(v.string(), v.regex(/^[\w.:-]{8,128}$/))
const Stored = v.pipe(v.string(), v.parseJson(), v.object({ revision: Revision, expiresAt: v.number() }))

interface RemoteChange {
  callId: string
  from: string
  mediaRevision?: unknown
  operationId?: unknown
}

interface Options {
  /** The device's memory, so that a page that is opened anew counts on. */
  storage?: typeof localStore
  now?: () => number
  createId?: () => string
  ttlMs?: number
  storagePrefix?: string
  ownerIdentity?: string | null
}

/** Whose call it was is not to be read from the device. */
const scopeOf = (owner: string) => {
  const hash = (start: number) => {
    let sum = start
    for (let at = 0; at < owner.length; at++) sum = Math.imul(sum ^ owner.charCodeAt(at), 16777619)
    return (sum >>> 0).toString(16).padStart(8, '0')
  }
  return `scope-${hash(2166136261)}${hash(2654435769)}`
}

/**
 * Numbers what both tell each other about their cameras. It may cross, come twice or come late, and only the newest
 * counts.
 */
export function createMediaRevisionCoordinator({
  storage = localStore,
  now = Date.now,
  createId = generateUuidV4,
  ttlMs = 3 * 60 * 60_000,
  storagePrefix = 'kivrel:call-media-revision:v1:',
  ownerIdentity,
}: Options = {}) {
  const scope = scopeOf(ownerIdentity || 'anonymous')
  const keyOf = (callId: string) => `${storagePrefix}${scope}:${encodeURIComponent(callId)}`
  const own = new Map<string, number>()
  const others = new Map<string, Map<string, { mediaRevision: number; operationId: string }>>()

  function stored(key: string): number {
    const { success, output } = v.safeParse(Stored, storage.read(key))
    return success && output.expiresAt > now() ? output.revision : 0
  }
  for (const key of storage.keys() ?? []) {
    if (key.startsWith(storagePrefix) && !stored(key)) storage.remove(key)
  }

  const getLocalRevision = (callId: string) => own.get(callId) ?? stored(keyOf(callId))
  const getRemoteRevision = (callId: string, from: string) => others.get(callId)?.get(from) ?? null

  function keep(callId: string, revision: number) {
    own.set(callId, revision)
    storage.write(keyOf(callId), JSON.stringify({ revision, expiresAt: now() + ttlMs }))
  }

  /** Why a change of the other person's doesn't count, or null. */
  function refusalOf({ callId, from, mediaRevision, operationId }: RemoteChange) {
    if (!callId) return 'invalid_call'
    if (!from) return 'invalid_source'
    const last = getRemoteRevision(callId, from)
    if (mediaRevision == null && operationId == null) return last && 'unsequenced_after_revision'
    if (!v.is(Revision, mediaRevision) || !v.is(OperationId, operationId)) return 'invalid_revision'
    if (!last || mediaRevision > last.mediaRevision) return null
    if (mediaRevision < last.mediaRevision) return 'stale'
    return operationId === last.operationId ? 'duplicate' : 'conflict'
  }

  return {
    getLocalRevision,
    getRemoteRevision,

    createOperation(callId: string, action: MediaAction) {
      if (!callId) throw new Error('Media revision requires a call id')
      const mediaRevision = Math.max(getLocalRevision(callId) + 1, Math.floor(now()))
      if (!Number.isSafeInteger(mediaRevision))
        throw codedError('MEDIA_REVISION_EXHAUSTED', 'Media revision exhausted')
      keep(callId, mediaRevision)
      return { callId, action, mediaRevision, operationId: createId() }
    },

    /** How far the service has counted. False when that can't be read. */
    observeServerRevision(callId: string, revision: unknown): revision is number {
      if (!v.is(Revision, revision)) return false
      if (revision > getLocalRevision(callId)) keep(callId, revision)
      return true
    },

    acceptRemote(change: RemoteChange) {
      const { callId, from, mediaRevision, operationId } = change
      const reason = refusalOf(change)
      const legacy = !reason && mediaRevision == null
      if (!reason && !legacy) {
        const ofCall = others.get(callId) ?? new Map()
        others.set(callId, ofCall.set(from, { mediaRevision, operationId }))
      }
      return { accepted: !reason, reason, current: getRemoteRevision(callId, from), legacy }
    },

    /** The call is over. */
    release(callId: string) {
      own.delete(callId)
      others.delete(callId)
      storage.remove(keyOf(callId))
    },
  }
}

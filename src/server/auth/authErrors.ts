import { codedError } from '@/lib/codedError'
import { isTransportFailure } from '../api/requestErrors'
import t from '../failureTexts'

const CLEANUP_STAGES = [
  'indexeddb_clear',
  'native_push_deactivate',
  'native_auth_remove',
  'native_location_clear',
  'web_push_disable',
  'web_push_revoke',
  'web_push_owner_read',
  'web_push_owner_write',
  'web_push_owner_restore',
  'native_auth_write',
  'location_owner_load',
  'location_auth_rotation',
  'refreshed_storage_rollback',
] as const
export type CleanupStage = (typeof CLEANUP_STAGES)[number]

/** Something of an account could not be removed from this device, or not be written; the stage says where. */
export const createCleanupError = (cleanupStage?: CleanupStage) =>
  codedError('LOCAL_DATA_CLEANUP_FAILED', 'Local account data cleanup could not be confirmed', {
    userMessage: t('cleanupFailed'),
    ...(cleanupStage && { cleanupStage }),
  })

interface Failure {
  name?: unknown
  code?: unknown
  cleanupStage?: unknown
  response?: { status?: unknown; data?: { code?: unknown } }
}

/** All that may be logged of a failed sign-in: no texts, addresses, tokens or replies. */
export function safeAuthErrorMetadata(error: unknown) {
  const { code, cleanupStage, response } = (error ?? {}) as Failure
  const status = Number.isInteger(response?.status) ? Number(response?.status) : 0
  const known = response?.data?.code ?? code
  const stage = CLEANUP_STAGES.find(stage => code === 'LOCAL_DATA_CLEANUP_FAILED' && stage === cleanupStage)
  return {
    status: status >= 100 && status <= 599 ? status : null,
    code: typeof known === 'string' && /^[A-Z0-9_]{1,80}$/.test(known) ? known : null,
    transportFailure: isTransportFailure(error),
    ...(stage && { cleanupStage: stage }),
  }
}

/** Whether somebody has given the call up. */
export function isAbortError(error: unknown): boolean {
  const { name, code } = (error ?? {}) as Failure
  return name === 'AbortError' || ['ABORT_ERR', 'ERR_CANCELED'].includes(String(code).toUpperCase())
}

export const createLoginAbortError = () => new DOMException('Login attempt was aborted', 'AbortError')

export function throwIfAborted(signal?: AbortSignal) {
  if (signal?.aborted) throw createLoginAbortError()
}

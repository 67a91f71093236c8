import { codedError } from '@/lib/codedError'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { localStore } from '@/lib/safeStorage'
import { withTabLock } from '@/lib/withTabLock'
import { isRunId } from './editorialContracts'

/*
 * The service knows a run by the id that was made for it here. It lies on the device before anything is sent, for all
 * tabs of an administrator, and stays until the run is over: whatever gets lost, the next press goes on with the same run.
 */

/** The browser can't remember a run: nothing may be sent. */
export const RUN_NOT_KEPT = 'EDITORIAL_RUN_NOT_KEPT'

function editorialRunStorageKey(adminId: unknown): string {
  if (!/^[1-9]\d{0,14}$/.test(String(adminId))) throw new TypeError('This is no id of an administrator')
  return `adminEditorialRun:${adminId}`
}

/** The id of the administrator's run; empty when there is none. */
export function readStoredRunId(adminId: unknown): string {
  const stored = localStore.read(editorialRunStorageKey(adminId))
  if (stored === undefined) throw new Error('The storage can’t be read')
  return isRunId(stored) ? stored : ''
}

/** A tab that the phone has put to sleep doesn't hold up the others for longer. */
const PATIENCE_MS = 5000
const inTurn = <T>(task: () => Promise<T>) => withTabLock('kivrel-editorial-run', task, task, PATIENCE_MS)

/**
 * The id to send, kept for certain: that of the run which another tab may have begun meanwhile, else the one known here,
 * else a new one.
 */
export const claimRunId = (adminId: unknown, known: string): Promise<string> =>
  inTurn(async () => {
    const stored = readStoredRunId(adminId)
    if (stored) return stored
    const id = known || generateUuidV4()
    if (!localStore.write(editorialRunStorageKey(adminId), id)) throw codedError(RUN_NOT_KEPT)
    return id
  })

/** Forgets a run that is over, but never the next one, which another tab may have begun. */
export const forgetRunId = (adminId: unknown, id: string): Promise<void> =>
  inTurn(async () => {
    if (readStoredRunId(adminId) === id) localStore.remove(editorialRunStorageKey(adminId))
  })

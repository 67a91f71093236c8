import { localStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { DRIVE_KEYS } from '@/server/locationPrivacy'

/**
 * Whoever calls for help, or sets out to it, drives no further to where the map was guiding them: it goes on only with a
 * drive to the request itself. This comes before the service is told, which may hear of it although no reply does.
 */
export function endKeptDrive(requestId?: string) {
  const kept = asRecord(parseJson(localStore.read(DRIVE_KEYS.session)))
  if (!requestId || kept.requestId !== requestId) localStore.remove(DRIVE_KEYS.session)
}

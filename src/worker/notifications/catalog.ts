import { asRecord } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { NOTIFICATION_CATALOG_CACHE } from '../ownCaches'

/** The words of notices by the key that a push message names, in each language; made of texts, but unchecked. */
export interface NotificationCatalog {
  version: 1
  generic: unknown
  entries: unknown
}

const NOTIFICATION_CATALOG_URL = '/notification-system-presentation.json'
/** On a bad line a notice must not wait for its words. */
const DOWNLOAD_MS = 3000

/** The newest there is: from the service, else as it was kept the last time, else null. Never fails. */
export const readSystemNotificationCatalog = (): Promise<NotificationCatalog | null> =>
  withDeadline(DOWNLOAD_MS, download)
    .catch(readKept)
    .catch(() => null)

async function download(signal: AbortSignal): Promise<NotificationCatalog> {
  const response = await fetch(NOTIFICATION_CATALOG_URL, { cache: 'no-cache', signal })
  if (!response.ok) throw new Error(`The catalog gave ${response.status}`)
  const copy = response.clone()
  const catalog = accept(await response.json())
  keep(copy).catch(() => {})
  return catalog
}

const openKept = () => caches.open(NOTIFICATION_CATALOG_CACHE)
const keep = async (response: Response) => (await openKept()).put(NOTIFICATION_CATALOG_URL, response)

async function readKept(): Promise<NotificationCatalog | null> {
  const kept = await (await openKept()).match(NOTIFICATION_CATALOG_URL)
  return kept ? accept(await kept.json()) : null
}

function accept(value: unknown): NotificationCatalog {
  const { version, generic, entries } = asRecord(value)
  if (version === 1 && generic && entries) return { version, generic, entries }
  throw new Error('This is no catalog of notices')
}

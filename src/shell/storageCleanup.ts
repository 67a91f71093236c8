import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { STORED_CONFIG, STORED_CONFIG_TIME } from '@/phone/storedConfig'
import { SIGN_IN_KEYS } from '@/server/auth/authStorage'
import { LOCATION_PRIVACY_KEYS } from '@/server/locationPrivacy'
import { logger } from '@/server/logger'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'

const DAY_MS = 86_400_000
const LAST_CLEANUP = 'storage_last_cleanup'

interface Outcome {
  cleaned: boolean
  reason: string
  /** How many entries of a list have gone. */
  removed?: number
  error?: string
}
type Evaluation = (key: string, text: string, maxAge: number) => Outcome

/** What goes stale on a device, after how many days, and how its age is told. */
const STORAGE_CLEANUP_RULES: Record<string, { maxAgeDays: number; evaluate: Evaluation }> = {
  [LOCATION_PRIVACY_KEYS.lastFix]: { maxAgeDays: 1, evaluate: evaluateJson },
  [STORED_CONFIG_TIME]: { maxAgeDays: 7, evaluate: evaluateConfigTime },
  route_history: { maxAgeDays: 30, evaluate: evaluateJson },
  // Somebody's draft about an incident: earlier versions kept it without saying whose it was.
  [`${STORE_PERSISTENCE_PREFIX}case`]: {
    maxAgeDays: 0,
    evaluate: key => change(key, null, { reason: 'nobody_owns_it' }),
  },
}

declare global {
  interface Window {
    /** For whoever looks into a device's storage from the browser's console. */
    __storageCleanup?: object
  }
}
window.__storageCleanup = { run: runStorageCleanup, stats, clearAll }

/** Removes what has gone stale, at most once a day unless forced. */
export function runStorageCleanup(force = false) {
  const keys = localStore.keys()
  if (!keys) return { skipped: true, reason: 'storage_unavailable' }
  if (!force && !isDue()) return { skipped: true }

  const details = keys
    .filter(key => Object.hasOwn(STORAGE_CLEANUP_RULES, key))
    .map(key => ({ key, ...evaluateCleanupRule(key) }))
  localStore.write(LAST_CLEANUP, String(Date.now()))
  const count = (wanted: 'cleaned' | 'error') => details.filter(outcome => outcome[wanted]).length
  return { checked: details.length, cleaned: count('cleaned'), errors: count('error'), details }
}

/** Also when the time of the last cleanup is missing or no time at all. */
const isDue = () => !(Date.now() - parseInt(localStore.read(LAST_CLEANUP) ?? '', 10) <= DAY_MS)

function evaluateCleanupRule(key: string): Outcome {
  const text = localStore.read(key)
  const { maxAgeDays, evaluate } = STORAGE_CLEANUP_RULES[key]!
  return text ? evaluate(key, text, maxAgeDays * DAY_MS) : keep('empty')
}

/** The time at which the settings were fetched: both go together. */
function evaluateConfigTime(key: string, text: string, maxAge: number): Outcome {
  if (!(ageOf(parseInt(text, 10)) > maxAge)) return keep('fresh')
  localStore.remove(STORED_CONFIG)
  return change(key, null, { reason: 'expired_timestamp' })
}

function evaluateJson(key: string, text: string, maxAge: number): Outcome {
  const value = parseJson(text) as Dated | (Dated | null)[] | null
  if (value === null) return change(key, null, { reason: 'invalid_json' })
  if (Array.isArray(value)) return evaluateList(key, value, maxAge)
  if (!(ageOf(value.timestamp) > maxAge)) return keep('json_fresh')
  return change(key, null, { reason: 'expired_json' })
}

function evaluateList(key: string, entries: (Dated | null)[], maxAge: number): Outcome {
  const fresh = entries.filter(entry => {
    const time = entry?.timestamp ?? entry?.created_at ?? entry?.date
    return !time || ageOf(time) < maxAge
  })
  const removed = entries.length - fresh.length
  if (!removed) return keep('array_fresh')
  return change(key, fresh.length ? JSON.stringify(fresh) : null, { reason: 'filtered_array', removed })
}

type Dated = Partial<Record<'timestamp' | 'created_at' | 'date', number | string | null>>

/** Not a number, and so neither old nor fresh, without a time. */
const ageOf = (time: number | string | null | undefined) => Date.now() - new Date(time || NaN).getTime()

const keep = (reason: string): Outcome => ({ cleaned: false, reason })

function change(key: string, text: string | null, outcome: { reason: string; removed?: number }): Outcome {
  const isDone = text === null ? localStore.remove(key) : localStore.write(key, text)
  if (isDone) return { cleaned: true, ...outcome }
  const error = 'the storage refuses the change'
  logger.error(`[StorageCleanup] Error cleaning ${key}:`, error)
  return { cleaned: false, reason: 'error', error }
}

/** What takes up the space. */
function stats() {
  const keys = localStore.keys()
  if (!keys) return { error: 'The storage is unavailable' }
  const items = keys.map(key => {
    const size = 2 * (key.length + (localStore.read(key) ?? '').length)
    return { key, size, sizeKB: (size / 1024).toFixed(2) }
  })
  const total = items.reduce((sum, { size }) => sum + size, 0)
  return {
    totalItems: items.length,
    totalSizeKB: (total / 1024).toFixed(2),
    totalSizeMB: (total / 1024 ** 2).toFixed(2),
    topItems: items.sort((one, other) => other.size - one.size).slice(0, 10),
  }
}

/** Removes everything but the sign-in. */
function clearAll() {
  const others = localStore.keys()?.filter(key => !SIGN_IN_KEYS.some(kept => kept === key))
  const isDone = others?.map(localStore.remove).every(Boolean)
  return isDone ? { success: true } : { error: 'The storage refuses the change' }
}

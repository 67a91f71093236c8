import { localStore } from '@/lib/safeStorage'

const KEY = 'app_visit_count'

/** How often this device has opened the dashboard, with this time. */
export function countVisit(): number {
  const count = (Number.parseInt(localStore.read(KEY) ?? '') || 0) + 1
  localStore.write(KEY, String(count))
  return count
}

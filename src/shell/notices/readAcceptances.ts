import { watch } from 'vue'
import { listen } from '@/lib/listen'
import { localStore } from '@/lib/safeStorage'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { responseDialogs } from './responseNotices'

const KEY = 'readAcceptances'
/** More than anybody is chosen for in a day. */
const MOST = 50

/** Also where the device keeps nothing: what somebody has just closed must not come back at once. */
let read: string[] = []

/** Several people may use the device in turn. */
const noteOf = (requestId?: string) => `${useKnownUser().value?.id}/${requestId}`
const allRead = () => [...read, ...(localStore.read(KEY)?.split(' ') ?? [])]

/** The person knows that they were chosen for this request. */
export function markAcceptanceRead(requestId?: string) {
  read = [...new Set([noteOf(requestId), ...allRead()])].slice(0, MOST)
  localStore.write(KEY, read.join(' '))
}
export const isAcceptanceRead = (requestId: string) => allRead().includes(noteOf(requestId))

/** Marks these acceptances, which a screen shows, as read once the page is visible, so that no notice repeats them. */
export function useMarkAcceptancesRead(requestIds: () => string[]) {
  function look() {
    // A notice about one of them covers the others.
    if (!document.hidden && !responseDialogs.acceptance.isOpen)
      requestIds().forEach(id => markAcceptanceRead(id))
  }
  watch(requestIds, look, { immediate: true })
  listen(document, 'visibilitychange', look)
}

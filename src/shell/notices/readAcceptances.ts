import { localStore } from '@/lib/safeStorage'
import { useAuthStore } from '@/server/auth/authStore'

const KEY = 'readAcceptances'
/** More than anybody is chosen for in a day. */
const MOST = 50

/** Also where the device keeps nothing: what somebody has just closed must not come back at once. */
let read: string[] = []

/** Several people may use the device in turn. */
const noteOf = (requestId?: string) => `${useAuthStore().user?.id}/${requestId}`
const allRead = () => [...read, ...(localStore.read(KEY)?.split(' ') ?? [])]

/** The person has closed the notice that they were chosen for this request. */
export function readAcceptance(requestId?: string) {
  read = [...new Set([noteOf(requestId), ...allRead()])].slice(0, MOST)
  localStore.write(KEY, read.join(' '))
}
export const isAcceptanceRead = (requestId: string) => allRead().includes(noteOf(requestId))

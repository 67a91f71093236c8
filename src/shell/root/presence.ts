import { shallowRef } from 'vue'
import { getAuthToken } from '@/server/auth/authStorage'

/** Whether somebody is signed in: at first by what is stored, then as the auth store has it. */
export const isSignedIn = shallowRef(Boolean(getAuthToken()))

/** While somebody is guided turn by turn, the screen belongs to the road. */
export const isNavigating = shallowRef(false)
/** The request that they are guided to; null on a way of their own, or where no helper has been chosen yet. */
export const guidedTo = shallowRef<string | null>(null)

import { ref, shallowRef } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'

/** Where somebody wants to go, from the press on a link until they are there. */
export const pendingScreen = shallowRef<RouteLocationNormalized | null>(null)

/** The screen that somebody set out for last; it stays after they have arrived. */
export let lastPendingScreen: RouteLocationNormalized | null = null

/** The pending screen can't be loaded yet: there is no connection. */
export const isPendingScreenUnreachable = ref(false)

export function setPendingScreen(screen: RouteLocationNormalized | null) {
  pendingScreen.value = screen
  lastPendingScreen = screen ?? lastPendingScreen
  isPendingScreenUnreachable.value = false
}

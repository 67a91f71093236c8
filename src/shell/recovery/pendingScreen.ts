import { ref, shallowRef } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'

/** Where somebody wants to go, from the press on a link until they are there. */
export const pendingScreen = shallowRef<RouteLocationNormalized | null>(null)

/** The last of these, also once they are there. */
export let lastPendingScreen: RouteLocationNormalized | null = null

/** It can't be brought yet: the line is dead. */
export const isPendingScreenUnreachable = ref(false)

export function setPendingScreen(screen: RouteLocationNormalized | null) {
  pendingScreen.value = screen
  lastPendingScreen = screen ?? lastPendingScreen
  isPendingScreenUnreachable.value = false
}

import { ref, shallowRef } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'

/** Where somebody wants to go, from the press on a link until they are there. */
export const wantedScreen = shallowRef<RouteLocationNormalized | null>(null)

/** The last of these, also once they are there. */
export let lastWanted: RouteLocationNormalized | null = null

/** It can't be brought yet: the line is dead. */
export const isCutOff = ref(false)

export function want(screen: RouteLocationNormalized | null) {
  wantedScreen.value = screen
  lastWanted = screen ?? lastWanted
  isCutOff.value = false
}

import type { RouteLocation } from 'vue-router'
import { onDemand } from './onDemand'
import { otherRooms } from './otherRooms'
import { isSignedIn } from './presence'

export const { NavigationHeader } = otherRooms
export const BottomNav = onDemand(() => import('../BottomNav.vue'))

/** What stands around a screen comes together with it, and not one after the other. */
export function bringFrame({ meta }: RouteLocation) {
  if (!isSignedIn.value) return
  if (meta.hasHeader && !meta.hasPhoneHeader) NavigationHeader.bring()
  if (!meta.isConversation) BottomNav.bring()
}

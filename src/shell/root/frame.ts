import type { RouteMeta } from 'vue-router'
import { lazyFeatures } from './lazyFeatures'
import { onDemand } from './onDemand'
import { isSignedIn } from './presence'

export const { NavigationHeader } = lazyFeatures
export const BottomNav = onDemand(() => import('../BottomNav.vue'))

export const hasBottomNav = (meta: RouteMeta) => isSignedIn.value && !meta.isConversation

/** What stands around a screen comes together with it, and not one after the other. */
export function preloadFrame({ meta }: { meta: RouteMeta }) {
  if (isSignedIn.value && meta.hasHeader && !meta.hasPhoneHeader) NavigationHeader.preload()
  if (hasBottomNav(meta)) BottomNav.preload()
}

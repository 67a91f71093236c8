import type { Tone } from '@/ui/tone'
import type { NavigationRoute } from '../route'
import { ferryDistanceMeters } from '../routing/buildRoutes'
import t from './plannerTexts'

interface Remark {
  text: string
  tone: Tone
}

export const isBlocked = (route: NavigationRoute) => route.communityHazardStatus === 'reported_blockage'
export const hasFerry = (route: NavigationRoute) => ferryDistanceMeters(route) > 0

/** What tells one way from the others, beside its length. */
export function remarksOn(route: NavigationRoute): Remark[] {
  const remarks: (Remark | false)[] = [
    hasFerry(route) && { text: t('ferry'), tone: 'none' },
    route.trafficDelayPercent !== undefined && {
      text: t('trafficDelay', { percent: route.trafficDelayPercent }),
      tone: 'none',
    },
    isBlocked(route)
      ? { text: t('blockedReported'), tone: 'danger' }
      : route.communityHazardCount > 0 && {
          text: t('hazardCount', { count: route.communityHazardCount }),
          tone: 'none',
        },
  ]
  return remarks.filter(remark => remark !== false)
}

/** What is known of the road, in a sentence; nothing where all of it is clear. */
export function routeHazardText({ communityHazardStatus, communityHazardCoverage }: NavigationRoute) {
  if (communityHazardStatus === 'reported_blockage') return t('hazard.reportedBlockage')
  if (communityHazardStatus === 'advisory') return t('hazard.advisory')
  if (communityHazardCoverage === 'partial') return t('hazard.partial')
  return communityHazardCoverage === 'unavailable' ? t('hazard.unavailable') : null
}

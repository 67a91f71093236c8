import t from './homePeopleTexts'
import type { ShownHelper } from './readyHelpers'

/** That somebody is online shows at their picture. */
export function describeHelper({ helps_count, is_online, hasLeft }: ShownHelper): string[] {
  // No longer than what stood there.
  if (hasLeft) return [t('hasLeft')]
  return [
    ...(helps_count ? [t('helps', { count: helps_count })] : []),
    ...(is_online ? [] : [t('recentlyOffline')]),
  ]
}

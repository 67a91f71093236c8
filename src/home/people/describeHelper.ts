import type { ReadyHelper } from '@/profile/public/userCards'
import t from './homePeopleTexts'

/** That somebody is online shows at their picture. */
export const describeHelper = ({ helps_count, is_online }: ReadyHelper): string[] => [
  ...(helps_count ? [t('helps', { count: helps_count })] : []),
  ...(is_online ? [] : [t('recentlyOffline')]),
]

import t from './homePeopleTexts'
import type { ReadyHelper } from './userCards'

/** That somebody is online shows at their picture. */
export function helperNotes({ helps_count, is_online }: ReadyHelper): string[] {
  return [
    ...(helps_count ? [t('helps', { count: helps_count })] : []),
    ...(is_online ? [] : [t('recentlyOffline')]),
  ]
}

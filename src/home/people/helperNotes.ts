import t from './homePeopleTexts'
import type { ReadyHelper } from './userCards'

/** Notes below a helper's name. "Online" isn't among them: the picture shows it. */
export function helperNotes({ helps_count, is_online }: ReadyHelper): string[] {
  return [
    ...(helps_count ? [t('helps', { count: helps_count })] : []),
    ...(is_online ? [] : [t('recentlyOffline')]),
  ]
}

import { asRecord } from '@/lib/unknown'
import t from './navigatorTexts'

/** Why there is no route, in words that say what to do. */
export function routingErrorText(error: unknown): [message: string, title?: string] {
  switch (asRecord(error).code) {
    case 'NAV_ROUTING_NO_FERRY_ROUTE':
      return [t('noFerryRoute')]
    case 'NAV_ROUTING_NO_COVERAGE':
      return [t('noRoadAtPoint')]
    case 'NAV_ROUTING_NOT_FOUND':
      return [t('notFound'), t('notFoundTitle')]
    case 'NAV_ROUTING_AUTHORITY_REQUIRED':
      return [t('trustedLocationRequired')]
    default:
      return [t('unavailable')]
  }
}

import type { Service } from '../service'

/** What has happened in a period. */
export function adminAnalytics(_: Service) {}

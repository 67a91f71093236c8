import type { Service } from '../service'

/** What the service notes of itself. */
export function adminLogs(_service: Service) {}

import type { Service } from '../service'

/** How the service is doing. */
export function adminDashboard(_: Service) {}

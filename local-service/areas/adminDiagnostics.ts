import type { Service } from '../service'

/** How the service is. */
export function adminDiagnostics(_service: Service) {}

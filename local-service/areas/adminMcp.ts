import type { Service } from '../service'

/** What agents of others may do. */
export function adminMcp(_: Service) {}

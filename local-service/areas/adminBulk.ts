import type { Service } from '../service'

/** What operators do to many people or requests at once. */
export function adminBulk(_: Service) {}

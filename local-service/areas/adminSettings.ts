import type { Service } from '../service'

/** The rules of the service, as operators set them. */
export function adminSettings(_: Service) {}

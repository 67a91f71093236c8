import type { Service } from '../service'

/** The project’s channel at MAX. */
export function adminMax(_service: Service) {}

import type { Service } from '../service'

/** The errors that people have met. */
export function adminErrors(_service: Service) {}

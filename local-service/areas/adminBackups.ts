import type { Service } from '../service'

/** Copies of everything that the service knows. */
export function adminBackups(_service: Service) {}

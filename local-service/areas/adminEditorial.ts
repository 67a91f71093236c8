import type { Service } from '../service'

/** The editor that writes about the project by itself. */
export function adminEditorial(_service: Service) {}

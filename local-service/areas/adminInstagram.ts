import type { Service } from '../service'

/** The project’s account at Instagram: what is prepared, approved and published there. */
export function adminInstagram(_service: Service) {}

import type { Service } from '../service'

/** What was found out about cases, and what the owner has decided. */
export function adminWorkJournal(_service: Service) {}

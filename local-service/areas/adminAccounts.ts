import type { Service } from '../service'

/** Who may do what in the administration. */
export function adminAccounts(_service: Service) {}

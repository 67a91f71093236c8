import type { Service } from '../service'

/** The ledger of what people have paid each other. */
export function adminFinance(_service: Service) {}

import type { Service } from '../service'

/** The second factor of an administrator. */
export function adminTwoFactor(_: Service) {}

import type { Service } from '../service'

/** The channels’ own sign-ins, and the pages that people see there. */
export function adminChannels(_service: Service) {}

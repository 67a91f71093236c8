import type { Service } from '../service'

/** Push messages to many people at once. */
export function adminBroadcast(_: Service) {}

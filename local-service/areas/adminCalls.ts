import type { Service } from '../service'

/** Every call there was, and how well people heard each other. */
export function adminCalls(_: Service) {}

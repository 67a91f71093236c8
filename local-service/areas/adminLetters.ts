import type { Service } from '../service'

/** Letters of the administration to people. */
export function adminLetters(_: Service) {}

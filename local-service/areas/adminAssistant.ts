import type { Service } from '../service'

/** Summaries that the assistant writes for administrators. */
export function adminAssistant(_: Service) {}

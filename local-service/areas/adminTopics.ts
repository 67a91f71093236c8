import type { Service } from '../service'

/** Drafts about the project, and the checked topics that they can be bound to. */
export function adminTopics(_service: Service) {}

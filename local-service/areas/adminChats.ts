import type { Service } from '../service'

/** The chats of requests, as operators read and clean them. */
export function adminChats(_: Service) {}

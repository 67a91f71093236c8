import type { Service } from '../service'

/** What people complain about each other, and what operators decide. */
export function adminReports(_: Service) {}

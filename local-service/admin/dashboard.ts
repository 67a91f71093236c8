/*
 * Answers the admin dashboard. The counts are worked out from state at each request, through the
 * helpers in figures, while the health report beside them is built once when the module loads and
 * stays the same.
 */
import { days } from '../demo'
import type { Service } from '../service'
import { countedRegistrations, countedRequests } from './figures'

/** Name, value, and from where on it is a warning or critical. */
const checks = [
  ['http_errors', 0.002, 0.02, 0.05],
  ['http_latency', 0.18, 1, 3],
  ['db_pool', 0.01, 0.1, 0.5],
  ['event_loop', 0.012, 0.1, 0.5],
  ['memory', 0.614, 0.8, 0.95],
  ['redis', 1, null, null],
  ['telegram', null, null, null],
] as const

/**
 * The level is “ok” for each check, whatever its value. Only a null value, as for telegram, gets
 * the note; redis has a value without thresholds and gets none.
 */
const systemHealth = {
  level: 'ok',
  windowSeconds: 300,
  checks: checks.map(([key, value, warning, critical]) => ({
    key,
    level: 'ok',
    value,
    warning,
    critical,
    note: value === null ? 'not_configured' : null,
  })),
}

/** How the service is doing. */
export function adminDashboard({ admin, state }: Service) {
  admin('system_diagnostics')('GET', '/admin/dashboard', () => {
    const registrations = countedRegistrations(state)
    const requests = countedRequests(state)
    // days is a number of minutes, hence the factor to milliseconds. Something exactly seven days
    // old no longer counts as recent.
    const weekAgo = Date.now() - 7 * days * 60_000
    return {
      dashboard: {
        totalUsers: registrations.length,
        totalRequests: requests.length,
        activeRequests: requests.filter(({ status }) => status === 'active').length,
        recentUsers: registrations.filter(at => at > weekAgo).length,
        recentRequests: requests.filter(({ at }) => at > weekAgo).length,
        lastUpdated: new Date().toISOString(),
        systemStatus: systemHealth.level,
        systemHealth,
      },
    }
  })
}

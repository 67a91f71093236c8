import * as v from 'valibot'
import { defineContract, object, time, wholeNumber } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'

const CHECKS = [
  'http_errors',
  'http_latency',
  'db_pool',
  'redis',
  'event_loop',
  'memory',
  'telegram',
] as const
const level = v.picklist(['ok', 'warning', 'critical', 'unknown'])
const reading = v.nullish(v.pipe(v.number(), v.finite()), null)

const HealthCheck = object({
  key: v.picklist(CHECKS),
  level,
  /** A share, seconds, or for Telegram the milliseconds since it was last heard of. */
  value: reading,
  warning: reading,
  critical: reading,
  note: v.fallback(
    v.nullable(v.picklist(['collecting', 'low_traffic', 'not_reported', 'not_configured'])),
    null,
  ),
})
export type HealthCheck = v.InferOutput<typeof HealthCheck>

/** A newer service may measure more than this version has words for. */
const isKnown = (check: unknown) => CHECKS.some(key => key === asRecord(check).key)

const Dashboard = defineContract(
  'ADMIN_DASHBOARD_CONTRACT_INVALID',
  object({
    success: v.literal(true),
    dashboard: v.pipe(
      object({
        totalUsers: wholeNumber,
        totalRequests: wholeNumber,
        activeRequests: wholeNumber,
        recentUsers: wholeNumber,
        recentRequests: wholeNumber,
        lastUpdated: v.pipe(v.string(), v.trim(), time),
        systemStatus: level,
        systemHealth: object({
          level,
          windowSeconds: v.fallback(wholeNumber, 0),
          checks: v.pipe(v.array(v.unknown()), v.filterItems(isKnown), v.array(HealthCheck)),
        }),
      }),
      v.check(({ activeRequests, totalRequests }) => activeRequests <= totalRequests),
      v.check(({ recentRequests, totalRequests }) => recentRequests <= totalRequests),
      v.check(({ recentUsers, totalUsers }) => recentUsers <= totalUsers),
      v.check(({ systemStatus, systemHealth }) => systemStatus === systemHealth.level),
    ),
  }),
)

const AHEAD_MS = 60_000
const FRESH_MS = 120_000

/** How the service was doing when it made this snapshot, and whether that is too long ago to decide by. */
export function parseAdminDashboard(reply: unknown, now = Date.now()) {
  const { dashboard } = Dashboard.read(reply)
  const age = now - Date.parse(dashboard.lastUpdated)
  if (age < -AHEAD_MS) throw new TypeError('The dashboard was made in the future')
  return { ...dashboard, isStale: age > FRESH_MS }
}

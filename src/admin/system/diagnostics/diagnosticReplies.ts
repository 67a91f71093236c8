import * as v from 'valibot'
import { defineContract, numeric, object, time } from '@/lib/defineContract'
import { readLogLine } from '../logs/logLine'

const GROUPS = {
  healthy: ['connected', 'healthy', 'ok', 'passed', 'running'],
  warning: ['warning'],
  unhealthy: ['failed', 'unhealthy'],
}
export type ServiceCondition = keyof typeof GROUPS | 'unknown'

/** How something is, whichever of its words the service takes for it. */
const condition = v.pipe(
  v.unknown(),
  v.transform((word): ServiceCondition => {
    const groups = Object.entries(GROUPS) as [keyof typeof GROUPS, string[]][]
    return groups.find(([, words]) => words.includes(String(word).toLowerCase()))?.[0] ?? 'unknown'
  }),
)

const text = v.pipe(v.string(), v.trim(), v.nonEmpty())
const MOST_ISSUES = 50
const MOST_CHECKS = 100
const MOST_LINES = 500

export const ServerStatus = defineContract(
  'DIAGNOSTIC_STATUS_INVALID',
  object({
    data: object({
      status: v.optional(condition, ''),
      uptime: v.pipe(numeric, v.minValue(0)),
      timestamp: time,
      issues: v.pipe(
        v.fallback(v.array(v.unknown()), []),
        v.transform(issues => issues.filter(issue => v.is(text, issue)).map(issue => issue.trim())),
        v.transform(issues => issues.slice(0, MOST_ISSUES)),
      ),
    }),
  }),
)

export const FullDiagnostic = defineContract(
  'DIAGNOSTIC_CHECKS_INVALID',
  object({
    data: object({
      timestamp: time,
      checks: v.pipe(
        v.array(v.unknown()),
        v.transform(checks => checks.slice(0, MOST_CHECKS)),
        v.array(
          object({ name: text, status: v.optional(condition, ''), details: v.optional(v.unknown(), {}) }),
        ),
      ),
    }),
  }),
)

/** The newest lines of a category. */
export const readDiagnosticLogs = (reply: unknown, category: string) =>
  DiagnosticLogs.read(reply)
    .data.logs.slice(0, MOST_LINES)
    .map((line, index) => readLogLine(line, index, { level: 'INFO', category }))
const DiagnosticLogs = defineContract(
  'DIAGNOSTIC_LOGS_INVALID',
  object({ data: object({ logs: v.array(v.unknown()) }) }),
)

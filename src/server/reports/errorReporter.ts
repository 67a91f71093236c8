import { listen } from '@/lib/listen'
import { singleFlight } from '@/lib/singleFlight'
import { withTabLock } from '@/lib/withTabLock'
import { buildApiUrl } from '../apiAddress'
import { getStoredUser } from '../auth/authStorage'
import { clientVersion } from '../clientVersion'
import { logger } from '../logger'
import { classifyExpectedError } from './expectedErrors'
import { changeReports, isRecent, queueReport } from './reportQueue'
import { withoutSecrets } from './withoutSecrets'

/** What the operators read in the error log of the service. */
export interface ErrorReport {
  level: string
  message: string
  stack?: string | null
  source: string
  category: string
  url: string | null
  user_agent: string | null
  extra_data: Record<string, unknown>
  user_id?: string
  repeat_count?: number
}

/** Where it happened, and whatever else helps to understand it. */
export interface ReportContext {
  source?: string
  category?: string
  /** How many times the message came up since it was reported last. */
  repeatCount?: number
  [more: string]: unknown
}

/** "retry": the service may take the report another time. "dropped": it never will. */
type Outcome = 'delivered' | 'dropped' | 'retry'

/** Doesn't use the REST client, whose failures are reported here as well. */
async function send(body: ErrorReport, keepalive = false): Promise<Outcome> {
  try {
    const { ok, status } = await fetch(buildApiUrl('/admin/errors/log'), {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
      keepalive,
    })
    if (ok) return 'delivered'
    return status >= 400 && status < 500 && ![408, 429].includes(status) ? 'dropped' : 'retry'
  } catch {
    return 'retry'
  }
}

/** Sends a report, or keeps it for later. With `keepalive` it leaves even while the page is being closed. */
async function submitReportBody(report: ErrorReport, { keepalive = false } = {}) {
  const body = withoutSecrets(report)
  const outcome = await send(body, keepalive)
  if (outcome === 'retry') return { delivered: false, queued: await queueReport(body) }
  await flushQueuedReports()
  return { delivered: outcome === 'delivered', queued: false }
}

/** Delivers what waits, oldest first, until the service can't take any more. Only one tab at a time does it. */
const flushQueuedReports = singleFlight(() =>
  withTabLock('kivrel:error-reports:flush', deliverReports, deliverReports, 60_000),
)

async function deliverReports() {
  const result = { delivered: 0, dropped: 0 }
  let waiting = await changeReports(reports => {
    const recent = reports.filter(isRecent)
    result.dropped = reports.length - recent.length
    return recent
  })
  while (waiting[0]) {
    const { id, body } = waiting[0]
    const outcome = await send(body)
    if (outcome === 'retry') break
    result[outcome]++
    waiting = await changeReports(reports => reports.filter(report => report.id !== id))
  }
  return { ...result, remaining: waiting.length }
}

function describe(context: ReportContext, category: string, expectedCondition?: string) {
  return {
    source: context.source ?? 'frontend',
    category: context.category ?? category,
    url: location.href,
    user_agent: navigator.userAgent || null,
    extra_data: {
      ...context,
      client_version: clientVersion,
      expectedCondition,
      timestamp: new Date().toISOString(),
    },
  }
}

/** Nobody has to wait for a report, and one that can't be made is told to the console. */
export const errorReporter = {
  submitReportBody,
  flushQueuedReports,

  logError(error: unknown, context: ReportContext = {}) {
    async function report() {
      const { message: said, stack = null } = (error ?? {}) as Partial<Error>
      const message = said || String(error)
      const expected = classifyExpectedError(message)
      const level = expected ? 'warn' : 'error'
      const user_id = getStoredUser()?.id
      await submitReportBody({
        level,
        message,
        stack,
        ...describe(context, 'unknown', expected?.reason),
        user_id,
      })
    }
    report().catch(failure => logger.error('Failed to log error:', error, failure))
  },

  logMessage(message: string, level = 'info', context: ReportContext = {}) {
    async function report() {
      const { repeatCount = 1, ...told } = context
      const repeat_count = repeatCount > 1 ? repeatCount : undefined
      await submitReportBody({ level, message, ...describe(told, 'info'), repeat_count }, { keepalive: true })
    }
    report().catch(failure => logger.error('Failed to log message:', message, failure))
    if (level === 'error') logger.error(message, context)
    if (level === 'warning') logger.warn(message, context)
  },
}

const isError = (value: unknown): value is Error => {
  const { message, stack } = (value ?? {}) as Partial<Error>
  return value instanceof Error || (typeof message === 'string' && typeof stack === 'string')
}

/** From now on, whatever nobody catches is reported. */
export function reportUncaughtErrors() {
  const source = 'frontend'
  listen(window, 'error', ({ error, message, filename, lineno, colno }) => {
    // No fault: the browser has put off a measurement to its next frame, dozens of times in a long chat.
    if (message?.startsWith('ResizeObserver loop')) return
    const context = { source, category: 'GlobalError', filename, lineno, colno }
    if (isError(error)) errorReporter.logError(error, context)
    else if (message) errorReporter.logError(new Error(message), context)
  })
  listen(window, 'unhandledrejection', ({ reason }) => {
    const context = { source, category: 'UnhandledRejection' }
    if (isError(reason)) errorReporter.logError(reason, context)
    else errorReporter.logError(new Error(String(reason)), { ...context, reason })
  })
}

import { devicePlatform, nativePlugin } from '@/lib/nativeShell'
import { getStoredUser } from '@/server/auth/authStorage'
import { logger } from '@/server/logger'
import { errorReporter, type ErrorReport } from '@/server/reports/errorReporter'

interface CrashReports {
  takePending(): Promise<{ crashes?: unknown }>
  /** Removes the records from the phone. */
  acknowledge(options: { ids: string[] }): Promise<unknown>
}

const plugin = nativePlugin<CrashReports>('CrashReports')
const MOST_AT_ONCE = 5

/** Delivers crashes of the phone's application, and error reports that had to wait for the network. */
export async function deliverNativeCrashReports() {
  try {
    const reported = await collectAndroidCrashReports()
    if (reported) logger.warn(`Отправлено падений приложения: ${reported}`)
  } catch (error) {
    logger.warn('Падения приложения не получены:', (error as Error).message)
  }
  await errorReporter.flushQueuedReports().catch(logger.debug)
}

/** How many the service has, or will get from the queue. Whatever it refuses stays on the phone. */
async function collectAndroidCrashReports(): Promise<number> {
  if (devicePlatform() !== 'android') return 0
  const pending = await plugin.takePending()
  const records: unknown[] = Array.isArray(pending.crashes) ? pending.crashes : []
  const crashes = records.map(normalizeNativeCrash).filter(crash => crash !== null)
  const ids: string[] = []
  for (const crash of crashes.slice(0, MOST_AT_ONCE)) {
    const outcome = await errorReporter.submitReportBody(buildCrashReportBody(crash)).catch(() => null)
    if (outcome?.delivered || outcome?.queued) ids.push(crash.id)
  }
  // If this fails, they are delivered once more.
  if (ids.length) await plugin.acknowledge({ ids }).catch(logger.debug)
  return ids.length
}

/** A crash as the phone has recorded it; null without an id or a message. */
function normalizeNativeCrash(record: unknown) {
  const raw = (record ?? {}) as Record<string, unknown>
  const id = text(raw.id, 100)
  const message = text(raw.message, 2000)
  if (!id || !message) return null
  return {
    id,
    message,
    stack: text(raw.stack, 5000),
    thread: text(raw.thread, 120),
    appVersion: text(raw.appVersion, 40),
    versionCode: Number.isSafeInteger(raw.versionCode) ? raw.versionCode : null,
    occurredAt: new Date(typeof raw.occurredAt === 'number' ? raw.occurredAt : 0),
  }
}

const text = (value: unknown, longest: number) =>
  (typeof value === 'string' && value.trim().slice(0, longest)) || null

function buildCrashReportBody(crash: NonNullable<ReturnType<typeof normalizeNativeCrash>>): ErrorReport {
  return {
    level: 'error',
    message: crash.message,
    stack: crash.stack,
    source: 'android',
    category: 'AppCrash',
    url: null,
    user_agent: text(navigator.userAgent, 500),
    extra_data: {
      crashId: crash.id,
      occurredAt: crash.occurredAt.getTime() > 0 ? crash.occurredAt.toISOString() : 'неизвестно',
      reportedAt: new Date().toISOString(),
      thread: crash.thread ?? 'unknown',
      appVersion: crash.appVersion ?? 'unknown',
      versionCode: crash.versionCode ?? 0,
      capturedBy: 'native-uncaught-handler',
    },
    user_id: getStoredUser()?.id,
  }
}

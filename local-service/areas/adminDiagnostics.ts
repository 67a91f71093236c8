import * as v from 'valibot'
import { rowsUpTo } from '../fields'
import { notFound } from '../refusal'
import type { Service } from '../service'
import { checkService } from '../system/checkService'
import { cleanLog, readLog } from '../system/serverLog'
import { LOG_CATEGORIES } from '../../src/admin/system/logs/logCategories'
import { keptDays } from './adminLogs'

const Lines = v.object({ lines: v.optional(rowsUpTo(500), '100') })
const Cleaning = v.object({ daysToKeep: keptDays })

/** How the service is. */
export function adminDiagnostics(service: Service) {
  const { admin, state } = service
  const operators = admin('system_diagnostics')

  operators('GET', '/diagnostics/status', () => {
    const issues = checkService(service).flatMap(({ name, status }) => (status === 'ok' ? [] : name))
    const status = issues.length ? 'warning' : 'healthy'
    return { data: { status, uptime: process.uptime(), timestamp: new Date().toISOString(), issues } }
  })

  operators('GET', '/diagnostics/full', () => ({
    data: { timestamp: new Date().toISOString(), checks: checkService(service) },
  }))

  operators('GET', '/diagnostics/logs/:category', Lines, ({ params, input }) => {
    const category = LOG_CATEGORIES.find(name => name === params.category)
    if (!category) throw notFound()
    return { data: { logs: readLog(state, category).slice(0, input.lines) } }
  })

  admin('system_settings')('POST', '/diagnostics/cleanup', Cleaning, ({ input: { daysToKeep } }) => ({
    data: { daysToKeep, ...cleanLog(state, daysToKeep) },
  }))
}

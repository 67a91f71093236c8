/*
 * Reports on the running process to operators: a short status, the full list of checks, log lines
 * by category and a cleanup of old lines. The short status and the full list both run the same
 * checks afresh on each request, and the short one keeps only the names of those that aren't fine.
 * Nothing is stored between requests.
 */
import { accessSync, constants, statfsSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { getHeapStatistics } from 'node:v8'
import * as v from 'valibot'
import { LOG_CATEGORIES } from '../../../src/admin/system/logs/logCategories'
import { rowsUpTo } from '../../fields'
import { notFound } from '../../refusal'
import type { Service } from '../../service'
import { keptDays } from './logs'
import { cleanLog, readLog } from './serverLog'

/**
 * The default is text because v.optional passes it through the same schema as a sent value.
 */
const Lines = v.object({ lines: v.optional(rowsUpTo(500), '100') })
const Cleaning = v.object({ daysToKeep: keptDays })

/** How the service is. */
export function adminDiagnostics(service: Service) {
  const { admin, state } = service
  const operators = admin('system_diagnostics')

  operators('GET', '/diagnostics/status', () => {
    // An empty array disappears in flatMap, so only the names of failing checks are left; a single
    // one turns the status into a warning.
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

  // Asks for another permission than the reading routes, since it removes lines.
  admin('system_settings')('POST', '/diagnostics/cleanup', Cleaning, ({ input: { daysToKeep } }) => ({
    data: { daysToKeep, ...cleanLog(state, daysToKeep) },
  }))
}

const MB = 1024 ** 2
const LEAST_FREE_MB = 500
const inMb = (bytes: number) => Math.round(bytes / MB)

/** How the running process is, part by part. The client knows the names. */
function checkService({ state, live }: Service) {
  // Checks that only inform leave out the last argument and so can't raise a warning.
  const check = (name: string, details: object, isFine = true) => {
    const status: 'ok' | 'warning' = isFine ? 'ok' : 'warning'
    return { name, status, details }
  }
  // Only the maps in state count as collections; the server log, for one, is counted apart below.
  const collections = Object.values(state).filter(part => part instanceof Map)
  const records = collections.reduce((sum, { size }) => sum + size, 0)
  const directory = tmpdir()
  const writable = isWritable(directory)
  const memory = process.memoryUsage()
  // The limit is that of the V8 heap, not of the machine. With 4096 MB the check warns from 3687
  // MB on, as 90 percent is 3686.4.
  const limitMb = inMb(getHeapStatistics().heap_size_limit)
  const usedMb = inMb(memory.heapUsed)
  const disk = statfsSync(directory)
  // Takes the blocks open to ordinary processes, not all free ones: 256000 blocks of 4096 bytes
  // make 1000 MB. Exactly 500 MB already warns.
  const freeMb = inMb(disk.bavail * disk.bsize)
  const errors = state.serverLog.filter(({ level }) => level === 'ERROR').length

  return [
    check('Database Connection', { collections: collections.length, records }),
    check('File System', { directory, writable }, writable),
    check('Memory Usage', { usedMb, limitMb, processMb: inMb(memory.rss) }, usedMb < limitMb * 0.9),
    check('Disk Space', { freeMb, totalMb: inMb(disk.blocks * disk.bsize) }, freeMb > LEAST_FREE_MB),
    check('Network', { connections: live.io.engine.clientsCount, people: live.io.of('/').sockets.size }),
    check('Services', {
      uptimeSeconds: Math.floor(process.uptime()),
      cpuSeconds: Math.round(process.cpuUsage().user / 1e6),
      node: process.version,
    }),
    check('Log Files', { lines: state.serverLog.length, errors }),
  ]
}

/**
 * accessSync gives no answer but throws when access is denied, so the exception is turned into
 * false.
 */
function isWritable(directory: string) {
  try {
    accessSync(directory, constants.W_OK)
    return true
  } catch {
    return false
  }
}

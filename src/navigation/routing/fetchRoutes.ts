import { codedError } from '@/lib/codedError'
import type { LatLon } from '@/lib/parseLatLon'
import { pause } from '@/lib/pause'
import { asRecord } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { buildApiUrl } from '@/server/apiAddress'
import { logger } from '@/server/logger'
import { settings } from '@/settings'
import type { NavigationRoute } from '../route'
import { readRoutes } from './readRoutes'

interface RouteOptions {
  avoidFerries?: boolean
  /** False for a line without maneuvers. */
  steps?: boolean
  alternatives?: boolean
  signal?: AbortSignal
}

const ATTEMPTS = 3
const ATTEMPT_MS = 15_000

/** What a refusal of the planner means; `recoverable` says whether a route that was saved before may stand in. */
const failure = (code: string, message: string, recoverable = false) =>
  codedError(`NAV_ROUTING_${code}`, message, { recoverable })

export const noFerryRouteError = () => failure('NO_FERRY_ROUTE', 'Маршрут без паромов не найден')

/** Asks the route planner for the ways between two points, in its own order. There is at least one. */
export async function fetchRoutes(
  waypoints: readonly LatLon[],
  { avoidFerries = false, steps = true, alternatives = true, signal }: RouteOptions = {},
): Promise<NavigationRoute[]> {
  const options = {
    communityHazards: true,
    overview: 'full',
    geometries: 'geojson',
    steps,
    annotations: steps,
    alternatives,
    ...(avoidFerries && { avoidFerries }),
  }
  const body = JSON.stringify({ waypoints: waypoints.map(({ lat, lon }) => ({ lat, lon })), options })
  const { status, reply } = await ask(body, signal).catch(error => {
    if (signal?.aborted) throw error
    const message = 'Сервер маршрутизации недоступен. Проверьте подключение к интернету.'
    throw Object.assign(failure('UNAVAILABLE', message, true), { cause: error })
  })

  const { code, routes } = asRecord(reply)
  const isMissing = (status === 400 && code === 'NoRoute') || (Array.isArray(routes) && !routes.length)
  if (isMissing) throw avoidFerries ? noFerryRouteError() : failure('NOT_FOUND', 'Маршрут не найден')
  if (status === 400 && code === 'NoSegment') throw failure('NO_COVERAGE', 'Маршрут не найден')
  if (status < 200 || status > 299) throw failure('HTTP_ERROR', `Ошибка OSRM API: ${status}`, status >= 500)
  if (!reply) throw failure('INVALID_RESPONSE', 'Сервер маршрутизации вернул некорректный ответ', true)
  return readRoutes(reply)
}

/** The planner's answer. A connection that fails, and a planner that does, get another chance. */
async function ask(body: string, signal?: AbortSignal) {
  for (let attempt = 1; ; attempt++) {
    try {
      const answer = await withDeadline(ATTEMPT_MS, (...limit) => send(body, ...limit), undefined, signal)
      if (answer.status < 500 || attempt === ATTEMPTS) return answer
      logger.warn(`[Nav] Маршрут: ошибка ${answer.status} (попытка ${attempt}/${ATTEMPTS})`)
    } catch (error) {
      if (signal?.aborted || attempt === ATTEMPTS) throw error
      logger.warn(`[Nav] Маршрут: нет ответа (попытка ${attempt}/${ATTEMPTS})`, error)
    }
    await pause(1000 * 2 ** (attempt - 1), signal)
  }
}

async function send(body: string, signal: AbortSignal, extend: () => void) {
  const type = 'application/json'
  const headers = { Accept: type, 'Content-Type': type }
  const url = settings.routingApiUrl || buildApiUrl('/routing/routes')
  const response = await fetch(url, { method: 'POST', headers, body, signal })
  const isJson = response.headers.get('Content-Type')?.includes(type)
  const isRead = isJson && (response.ok || response.status === 400)
  if (!isRead) return { status: response.status, reply: null }
  // The answer for a way across the country has megabytes: a line may be slow, but not silent.
  const reader = response.clone().body?.getReader()
  while (reader && !(await reader.read()).done) extend()
  return { status: response.status, reply: (await response.json()) as unknown }
}

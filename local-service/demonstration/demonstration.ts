import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { FastifyReply } from 'fastify'
import * as v from 'valibot'
import { distanceMeters } from '../../src/lib/distanceMeters'
import type { LatLon } from '../../src/lib/parseLatLon'
import { check } from '../routes'
import type { Service } from '../service'
import type { User } from '../state'
import { place } from '../town/places'
import { lengthOf, placeAlong, type Way } from '../town/ways'

const Asked = v.object({ user: v.string(), driving: v.optional(v.string()) })

const metersPerSecond = 50 / 3.6
/** A page that asks more rarely was asleep, and nobody drove. */
const longestStepMs = 3000
/** Within so many metres from its beginning somebody sets out on a way. */
const nearMeters = 100

/** How far somebody has come on a way, and when that was. */
interface Drive {
  way: Way
  meters: number
  at: number
}

/** The position of everybody who takes part in a demonstration: most computers have none, or are somewhere else. */
export function demonstration({ app, state }: Service) {
  const drives = new WeakMap<User, Drive>()

  function whereIs(user: User | undefined): LatLon {
    const drive = user && drives.get(user)
    if (drive) return placeAlong(drive.way, drive.meters)
    const { latitude: lat, longitude: lon } = user?.hidden.position ?? place(1)
    return { lat, lon }
  }

  /** Drives on along the newest way that was planned from where somebody is, and tells how fast. */
  function driveOn(user: User) {
    const here = whereIs(user)
    const last = drives.get(user)
    const metersTo = (way: Way) => distanceMeters(way[0]!.from, here)
    const way = state.plannedWays.find(way => way === last?.way || metersTo(way) <= nearMeters)
    if (!way) return 0

    const at = Date.now()
    const driven = last ? (metersPerSecond * Math.min(at - last.at, longestStepMs)) / 1000 : 0
    const meters = way === last?.way ? last.meters + driven : metersTo(way)
    drives.set(user, { way, meters, at })
    return meters < lengthOf(way) ? metersPerSecond : 0
  }

  app.get('/demo/position.js', async (_request, reply) => {
    reply.type('text/javascript')
    return readFileSync(new URL('devicePosition.js', import.meta.url))
  })

  app.get('/demo/position', async ({ query }) => {
    const asked = check(Asked, query)
    const user = state.users.get(asked.user)
    const speed = user && asked.driving === '1' ? driveOn(user) : 0
    const { lat: latitude, lon: longitude } = whereIs(user)
    return { latitude, longitude, accuracy: 8, speed, heading: null }
  })
}

/** The application page, with the script that asks for this position before all others. */
export function sendDemoPage(reply: FastifyReply, clientDir: string) {
  const page = readFileSync(join(clientDir, 'index.html'), 'utf8')
  return reply
    .type('text/html; charset=utf-8')
    .header('Cache-Control', 'no-cache')
    .send(page.replace('<head>', '<head><script src="/demo/position.js"></script>'))
}

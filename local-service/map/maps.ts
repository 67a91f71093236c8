import type { FastifyRequest } from 'fastify'
import sharp from 'sharp'
import * as v from 'valibot'
import { rows } from '../fields'
import { check } from '../routes'
import type { Service } from '../service'
import { drawTown, drawTraffic, looks, type Tile } from '../town/picture'
import { describeTown } from '../town/vectors'

const TileNumbers = v.object({ z: rows, x: rows, y: rows })
const View = v.object({ in: v.pipe(v.string(), v.regex(/^bbox:-?[\d.]+(,-?[\d.]+){3}$/)) })

/** There are no fonts. With this in place of one, maps write with the device's own. */
const noFont = Buffer.from([0x0a])
const emptyPicture = sharp({ create: { width: 1, height: 1, channels: 4, background: '#0000' } })
  .png()
  .toBuffer()

/** Pictures and traffic for maps, under the addresses that outside services have for them. */
export function maps({ app }: Service) {
  function files(path: string, type: string, make: (request: FastifyRequest) => unknown) {
    app.get(path, async (request, reply) => {
      reply.header('Cache-Control', 'public, max-age=86400').type(type)
      return make(request)
    })
  }
  const tiles = (path: string, type: string, make: (tile: Tile) => unknown) =>
    files(path, type, ({ params, query }) =>
      make(check(TileNumbers, { ...(query as object), ...(params as object) })),
    )
  const pictures = (path: string, draw: (tile: Tile) => unknown) => tiles(path, 'image/png', draw)

  pictures('/tiles/:z/:x/:y.png', tile => drawTown(tile, looks.map))
  pictures('/satellite/ArcGIS/rest/services/World_Imagery/MapServer/tile/:z/:y/:x', tile =>
    drawTown(tile, looks.satellite),
  )
  pictures('/traffic/v3/flow/mc/:z/:x/:y/png', drawTraffic)
  pictures('/traffic/1.1/tiles', tile => drawTraffic(onRoundEarth(tile)))

  tiles('/tiles/nw-russia/:z/:x/:y.mvt', 'application/x-protobuf', tile => Buffer.from(describeTown(tile)))
  files('/map-assets/fonts/:fontstack/:range.pbf', 'application/x-protobuf', () => noFont)
  for (const look of ['light', 'dark']) {
    for (const size of ['', '@2x']) {
      files(`/map-assets/sprites/v4/${look}${size}.json`, 'application/json', () => ({}))
      files(`/map-assets/sprites/v4/${look}${size}.png`, 'image/png', () => emptyPicture)
    }
  }

  app.get('/traffic/v7/flow', async ({ query }) => {
    const [west, south, east, north] = check(View, query).in.slice('bbox:'.length).split(',').map(Number)
    const freeFlow = 16.7
    const results = [2, 5, 8].map(jamFactor => {
      const lat = south! + ((north! - south!) * jamFactor) / 10
      const points = [west, east].map(lng => ({ lat, lng }))
      const currentFlow = { jamFactor, speed: freeFlow * (1 - jamFactor / 10), freeFlow }
      return { location: { shape: { links: [{ points }] } }, currentFlow }
    })
    return { results }
  })
}

/**
 * One service draws the earth a little flattened, as it is, and its tiles show places some kilometres away from those of
 * the other services. This is where its tile lies among theirs.
 */
function onRoundEarth({ z, x, y }: Tile): Tile {
  const eccentricity = 0.0818191908426
  const flattened = y / 2 ** z
  let round = flattened
  for (let time = 0; time < 4; time++) {
    const sineOfLatitude = Math.tanh(Math.PI * (1 - 2 * round))
    round = flattened - (eccentricity * Math.atanh(eccentricity * sineOfLatitude)) / (2 * Math.PI)
  }
  return { z, x, y: round * 2 ** z }
}

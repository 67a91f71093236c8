/*
 * Fetches map pictures and traffic from a running service and checks them by pixel and by number.
 * The streets of the town follow from tile numbers, so the tests can work out where a street must
 * appear and which colour it has there. For the flattened earth they calculate the position with a
 * direct formula, apart from the service's own way of getting it.
 */
import sharp from 'sharp'
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

/** The colours of a picture, by pixel from the left and from the top. */
async function picture(address: string) {
  const reply = await fetch(address)
  expect([reply.status, reply.headers.get('content-type'), reply.headers.get('cache-control')]).toEqual([
    200,
    'image/png',
    'public, max-age=86400',
  ])
  // Unpacked to four bytes a pixel, with transparency added if the picture has none.
  const { data, info } = await sharp(Buffer.from(await reply.arrayBuffer()))
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true })
  expect([info.width, info.height]).toEqual([256, 256])
  // Pixels lie row by row: (5, 85) starts at byte (85 * 256 + 5) * 4 = 87060. The four bytes
  // become eight hex digits, like the colours below.
  return (x: number, y: number) => data.subarray((y * 256 + x) * 4).toString('hex', 0, 4)
}

// Number 36500 is an avenue in both directions; of the others nearby every fourth is one.
const [white, yellow, green, red, nothing] = ['ffffffff', 'ffe08aff', '16a34aff', 'dc2626ff', '00000000']

// Streets run a third of the way into a tile, near pixel 85. So (85, 5) is on the one going north
// and south, and (5, 85) on the one going west and east. The second address has the row before the
// column and means the same tile as the first. Ordinary streets have no traffic colour.
it.each([
  ['/tiles/16/36500/36501.png', yellow, white],
  ['/satellite/ArcGIS/rest/services/World_Imagery/MapServer/tile/16/36501/36500', yellow, white],
  ['/traffic/v3/flow/mc/16/36500/36501/png', green, nothing],
  ['/traffic/v3/flow/mc/16/36501/36500/png', nothing, red],
])('draws the streets where they are: %s', async (path, northSouth, westEast) => {
  const { origin } = await serviceForTest()
  const colorAt = await picture(origin + path)
  expect([colorAt(85, 5), colorAt(5, 85)]).toEqual([northSouth, westEast])
})

it('draws jams for a flattened earth, as the service does that it stands in for', async () => {
  const { origin } = await serviceForTest()
  const [z, x, avenue] = [16, 36501, 20_900]
  // The row that maps look up for this avenue.
  const latitude = Math.atan(Math.sinh(Math.PI * (1 - (2 * (avenue + 1 / 3)) / 2 ** z)))
  const e = 0.0818191908426
  const flattening = ((1 - e * Math.sin(latitude)) / (1 + e * Math.sin(latitude))) ** (e / 2)
  // The row in pixels from the top of the whole world, 256 to a tile; the next line gets the tile
  // from it, and the remainder is the row inside that tile.
  const row = (128 - (128 / Math.PI) * Math.log(Math.tan(Math.PI / 4 + latitude / 2) * flattening)) * 2 ** z
  const y = Math.floor(row / 256)

  const colorAt = await picture(`${origin}/traffic/1.1/tiles?l=trf,trfe&x=${x}&y=${y}&z=${z}&tm=1&scale=1`)

  // Makes sure the two ways of drawing really differ here; otherwise the colour would prove
  // nothing.
  expect(y).not.toBe(avenue)
  // Column 128 is clear of the street going north and south near 85.
  expect(colorAt(128, Math.floor(row % 256))).toBe(red)
})

it('tells how dense the traffic is in a part of the map', async () => {
  const { origin } = await serviceForTest()
  const flow = (area: string) => fetch(`${origin}/traffic/v7/flow?locationReferencing=shape&in=${area}`)
  // The order is west, south, east, north.
  const { results } = await (await flow('bbox:18.6,54.3,18.7,54.4')).json()
  expect(results.map((result: { currentFlow: object }) => result.currentFlow)).toMatchObject([
    { jamFactor: 2 },
    { jamFactor: 5 },
    { jamFactor: 8 },
  ])
  // The middle line lies at 54.3 + 0.1 * 5 / 10 = 54.35, compared loosely because of rounding, and
  // runs across the whole box.
  expect(results[1].location.shape.links[0].points).toEqual([
    { lat: expect.closeTo(54.35), lng: 18.6 },
    { lat: expect.closeTo(54.35), lng: 18.7 },
  ])
  // Only a box is accepted as the area.
  expect((await flow('circle:1,2')).status).toBe(400)
})

import { afterEach, beforeEach, expect, it, vi } from 'vitest'

const own = 'http://localhost:3000'
const imagery = '/ArcGIS/rest/services/World_Imagery/MapServer/tile/12/1301/2281'

beforeEach(() => void vi.resetModules())
afterEach(() => void vi.unstubAllEnvs())

it.each([
  ['https://tile.openstreetmap.org/12/2281/1301.png', true, false],
  [`https://server.arcgisonline.com${imagery}`, true, false],
  [`${own}/tiles/12/2281/1301.png`, false, true],
  [`${own}/satellite${imagery}`, false, true],
  [`${own}/tiles/nw-russia/12/2281/1301.mvt`, false, false],
  [`${own}/api/v1/tiles/12/2281/1301.png`, false, false],
  ['https://elsewhere.example/?https://tile.openstreetmap.org/12/2281/1301.png', false, false],
  ['https://tile.openstreetmap.org/copyright', false, false],
])('%s: a tile of the set hosts %s, of the service itself %s', async (address, ofHosts, ofService) => {
  vi.stubEnv('VITE_HOSTS', '{}')
  expect((await import('./isMapTile')).isMapTile(address)).toBe(ofHosts)
  vi.resetModules()
  vi.stubEnv('VITE_HOSTS', '{"streetTiles":"","satelliteTiles":""}')
  expect((await import('./isMapTile')).isMapTile(address)).toBe(ofService)
})

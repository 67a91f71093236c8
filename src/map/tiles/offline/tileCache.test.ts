/*
 * Runs the tile cache and its index against a Map that stands in for the Cache API and a mocked
 * fetch. Each test loads both modules afresh through `start`, with the index it wants already in
 * localStorage. The cases cover what is refused, when a picture is renewed, and how a lost index
 * is rebuilt from storage.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'

const A = 'https://tiles.example/1/0/0.png'
const B = 'https://tiles.example/1/0/1.png'
const DAY = 86_400_000
const INDEX = 'kivrel-native-map-tile-index-v2'

const picture = (text = 'picture', type = 'image/png') =>
  new Response(text, { headers: { 'Content-Type': type } })

/** What the phone has kept, by address. */
let stored: Map<string, Response>
/**
 * Shadows the global for this file and is put in its place before each test.
 */
const fetch = vi.fn<(address: string) => Promise<Response>>()

beforeEach(() => {
  // The index, the queue and the correction that runs once a page live in module variables, and
  // would otherwise pass from test to test.
  vi.resetModules()
  localStorage.clear()
  stored = new Map()
  fetch.mockReset().mockImplementation(async () => picture('fresh'))
  vi.stubGlobal('fetch', fetch)
  vi.stubGlobal('caches', {
    open: async () => ({
      keys: async () => [...stored.keys()].map(url => ({ url })),
      // A response's body can be read once, so each match hands out a copy, as the real cache
      // gives a new response each time.
      match: async (address: string) => stored.get(address)?.clone(),
      put: async (address: string, response: Response) => void stored.set(address, response),
      delete: async (address: string) => stored.delete(address),
    }),
  })
})
afterEach(() => vi.unstubAllGlobals())

/** As after a start of the application. */
async function start(kept: Record<string, { bytes: number; cachedAt: number; lastAccessed: number }> = {}) {
  // Must come before the first use of the index, which reads localStorage once and then stays in
  // memory.
  localStorage.setItem(INDEX, JSON.stringify({ version: 1, entries: kept }))
  return { ...(await import('./tileCache')), ...(await import('./tileIndex')) }
}
const text = async (found: Promise<Blob | null>) => (await found)?.text()

it('fetches a picture once', async () => {
  const { tileCacheFirst } = await start()
  expect(await text(tileCacheFirst(A))).toBe('fresh')
  expect(await text(tileCacheFirst(A))).toBe('fresh')
  expect(fetch).toHaveBeenCalledOnce()
})

it.each([
  ['a page in place of a picture', () => picture('<p>Sign in to this network', 'text/html')],
  ['nothing', () => picture('')],
  ['far too much', () => picture('x'.repeat(1_048_577))],
  ['a failure', () => new Response('x', { status: 503, headers: { 'Content-Type': 'image/png' } })],
])('neither shows nor keeps %s', async (_, answer) => {
  const { keptTile, tileCacheFirst, settled } = await start()
  fetch.mockImplementation(async () => answer())
  await expect(tileCacheFirst(A)).rejects.toThrow('bounded image')
  // Put into storage directly, past the check made on fetching, to show that reading checks again.
  stored.set(B, answer())
  expect(await keptTile(B)).toBeNull()
  // keptTile answers before the bad picture is removed; the removal waits in the queue, and this
  // waits for the queue.
  await settled()
  expect([...stored.keys()]).toEqual([])
})

it('shows an old picture at once, and has a new one for the next time', async () => {
  // Thirty days are the limit: A at 31 is renewed, B at 29 is left alone.
  const seen = { bytes: 3, lastAccessed: Date.now() }
  const { tileCacheFirst } = await start({
    [A]: { ...seen, cachedAt: Date.now() - 31 * DAY },
    [B]: { ...seen, cachedAt: Date.now() - 29 * DAY },
  })
  stored.set(A, picture('old')).set(B, picture('young'))
  expect(await text(tileCacheFirst(A))).toBe('old')
  expect(await text(tileCacheFirst(B))).toBe('young')
  // The renewal goes on after the old picture was returned, so the new one appears a little later.
  await vi.waitFor(async () => expect(await text(tileCacheFirst(A))).toBe('fresh'))
  expect(fetch.mock.calls.map(([address]) => address)).toEqual([A])
})

it('knows what it has when the index is lost, and drops what nobody has seen first', async () => {
  // From 0 to 3000 makes 3001 pictures, one more than the limit.
  for (let n = 0; n <= 3000; n++) stored.set(`https://tiles.example/12/${n}/0.png`, picture())
  const last = 'https://tiles.example/12/0/0.png'
  // The index knows one picture that is stored, and A, which isn't. The other 3000 count as never
  // seen, so one of them goes before the one seen at 1.
  const { correctTileIndexOnce, keptTiles, totalBytes } = await start({
    [last]: { bytes: 7, cachedAt: 1, lastAccessed: 1 },
    [A]: { bytes: 7, cachedAt: 1, lastAccessed: 1 },
  })
  await correctTileIndexOnce()
  expect(stored.size).toBe(3000)
  expect(stored.has(last)).toBe(true)
  expect(keptTiles().has(A)).toBe(false)
  // 2999 pictures of unknown size count as 15 KB each, and the known one as its 7 bytes.
  expect(totalBytes(keptTiles().values())).toBe(2999 * 15 * 1024 + 7)
})

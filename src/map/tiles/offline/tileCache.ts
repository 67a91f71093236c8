import { createSerialQueue } from '@/lib/createSerialQueue'
import { withDeadline } from '@/lib/withDeadline'
import { NATIVE_TILES_CACHE_NAME } from './cacheNames'
import { correctIndex, keptTiles, noteSeen, tilesToDrop, writeIndex } from './tileIndex'

const MOST_BYTES = 1_048_576
const FETCH_MS = 60_000
const RENEWED_AFTER_MS = 30 * 86_400_000

/** Pages on plain http have no such storage. */
export const canKeepTiles = () => 'caches' in globalThis

/** Storage and index change together, one step after the other. */
const inOrder = createSerialQueue()
const beingKept = new Map<string, Promise<void>>()

async function drop(addresses: readonly string[]) {
  const storage = await caches.open(NATIVE_TILES_CACHE_NAME)
  for (const address of addresses) {
    await storage.delete(address)
    keptTiles().delete(address)
  }
}
const makeRoom = () => drop(tilesToDrop(keptTiles()))

let correction: Promise<void> | undefined
/** Once a page: either of the two may have been lost or emptied meanwhile. */
export const correctTileIndexOnce = () =>
  (correction ??= inOrder(async () => {
    const storage = await caches.open(NATIVE_TILES_CACHE_NAME)
    correctIndex((await storage.keys()).map(({ url }) => url))
    await makeRoom()
    writeIndex()
  }).catch(() => {}))

/** When everything that was begun is done. */
export const settled = () => inOrder(() => {})

async function readPicture(response: Response) {
  const picture = await response.blob()
  const isPicture = /^image\//i.test(picture.type) && picture.size > 0 && picture.size <= MOST_BYTES
  return response.ok && isPicture ? picture : null
}

/** A picture of the map that the device has, or null. */
export async function keptTile(address: string): Promise<Blob | null> {
  void correctTileIndexOnce()
  await beingKept.get(address)
  const storage = await caches.open(NATIVE_TILES_CACHE_NAME)
  const response = await storage.match(address, { ignoreVary: true })
  if (!response) return null
  const picture = await readPicture(response)
  void inOrder(async () => {
    if (picture) {
      noteSeen(address, picture.size)
      await makeRoom()
    } else {
      await drop([address])
      writeIndex()
    }
  }).catch(() => {})
  return picture
}

async function keep(address: string, response: Response, bytes: number) {
  const storage = await caches.open(NATIVE_TILES_CACHE_NAME)
  await storage.put(address, response)
  noteSeen(address, bytes, { isNew: true })
  await makeRoom()
}

/** Has the picture from the network, and keeps it for later. */
function fetchTile(address: string, caller?: AbortSignal): Promise<Blob> {
  async function load(signal: AbortSignal) {
    const response = await fetch(address, { mode: 'cors', credentials: 'omit', signal })
    const copy = response.clone()
    const picture = await readPicture(response)
    if (!picture) throw new Error('Tile response is not a bounded image')
    const keeping = inOrder(() => keep(address, copy, picture.size)).catch(() => {})
    beingKept.set(address, keeping)
    void keeping.then(() => beingKept.get(address) === keeping && beingKept.delete(address))
    return picture
  }
  return withDeadline(FETCH_MS, load, undefined, caller)
}

/** A picture of the map, from the device if it has it. An old one is shown as well, and renewed for the next time. */
export async function tileCacheFirst(address: string, signal?: AbortSignal): Promise<Blob> {
  const kept = await keptTile(address)
  if (!kept) return fetchTile(address, signal)
  const { cachedAt = 0 } = keptTiles().get(address) ?? {}
  const isOld = cachedAt && Date.now() - cachedAt > RENEWED_AFTER_MS
  if (isOld && navigator.onLine) fetchTile(address).catch(() => {})
  return kept
}

import { listen } from '@/lib/listen'
import { localStore } from '@/lib/safeStorage'
import { asRecord, isRecord, parseJson } from '@/lib/unknown'

const KEY = 'kivrel-native-map-tile-index-v2'
const WRITTEN_AFTER_MS = 2000

export const OFFLINE_TILE_LIMITS = { tiles: 3000, bytes: 167_772_160 }

/** Stands for a size that nobody has measured, and what such a picture counts as: most are that small. */
const UNKNOWN_BYTES = 1_048_576
const USUAL_BYTES = 15 * 1024

interface KeptTile {
  bytes: number
  cachedAt: number
  lastAccessed: number
}

const sizeOf = ({ bytes }: KeptTile) => (bytes === UNKNOWN_BYTES ? USUAL_BYTES : bytes || 0)

export const totalBytes = (tiles: Iterable<KeptTile>) => {
  let total = 0
  for (const tile of tiles) total += sizeOf(tile)
  return total
}

/** Which pictures have to go so that the others fit: those that nobody has seen for longest. */
export function tilesToDrop(kept: ReadonlyMap<string, KeptTile>, limits = OFFLINE_TILE_LIMITS): string[] {
  let bytes = totalBytes(kept.values())
  let count = kept.size
  if (count <= limits.tiles && bytes <= limits.bytes) return []
  const oldestFirst = [...kept].sort(
    ([a, one], [b, other]) => one.lastAccessed - other.lastAccessed || a.localeCompare(b),
  )
  const dropped: string[] = []
  for (const [address, tile] of oldestFirst) {
    if (count <= limits.tiles && bytes <= limits.bytes) break
    dropped.push(address)
    count--
    bytes -= sizeOf(tile)
  }
  return dropped
}

function read() {
  const { version, entries } = asRecord(parseJson(localStore.read(KEY)))
  const sound = version === 1 ? Object.entries(asRecord(entries)).filter(([, tile]) => isRecord(tile)) : []
  return new Map(sound as [string, KeptTile][])
}

/** What is known of the kept pictures, by address. It is read once, and written now and then. */
let kept: Map<string, KeptTile> | undefined
let writing: ReturnType<typeof setTimeout> | undefined

export const keptTiles = () => (kept ??= read())

export function writeIndex() {
  clearTimeout(writing)
  writing = undefined
  localStore.write(KEY, JSON.stringify({ version: 1, entries: Object.fromEntries(keptTiles()) }))
}

function writeSoon() {
  writing ??= setTimeout(writeIndex, WRITTEN_AFTER_MS)
}
const writeWhatWaits = () => writing && writeIndex()
listen(window, 'pagehide', writeWhatWaits)
listen(document, 'visibilitychange', () => document.hidden && writeWhatWaits())

export function noteSeen(address: string, bytes: number, { isNew = false } = {}) {
  const now = Date.now()
  const cachedAt = (!isNew && keptTiles().get(address)?.cachedAt) || now
  keptTiles().set(address, { bytes, cachedAt, lastAccessed: now })
  writeSoon()
}

/** Brings the index in line with what is really there. */
export function correctIndex(addresses: readonly string[]) {
  const known = keptTiles()
  const unseen = { bytes: UNKNOWN_BYTES, cachedAt: 0, lastAccessed: 0 }
  kept = new Map(addresses.map(address => [address, known.get(address) ?? unseen]))
}

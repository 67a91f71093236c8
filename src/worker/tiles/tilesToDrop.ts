export const TILES_CACHE_MAX_SIZE = 3000

const TRIMMED_ABOVE = { normal: 0.9 * TILES_CACHE_MAX_SIZE, aggressive: 0.7 * TILES_CACHE_MAX_SIZE }
const COMFORTABLE = 0.8 * TILES_CACHE_MAX_SIZE
const LEAST_DROPPED = 50
const USUAL_ZOOM = 15

/** How useful a picture is: most of the time people look at streets. */
function priority(address: string) {
  const zoom = Number(/\/(\d+)\/\d+\/\d+/.exec(address)?.[1] ?? USUAL_ZOOM)
  if (zoom >= 14 && zoom <= 16) return 100
  return [12, 13, 17].includes(zoom) ? 70 : 30
}

/** Which pictures make room for others: the least useful first, and of those the ones that nobody has seen for longest. */
export function tilesToDrop(
  kept: readonly string[],
  seenAt: ReadonlyMap<string, number>,
  { aggressive = false } = {},
): string[] {
  if (kept.length <= TRIMMED_ABOVE[aggressive ? 'aggressive' : 'normal']) return []
  const count = Math.max(Math.ceil((kept.length - COMFORTABLE) * 0.3), LEAST_DROPPED)
  return kept
    .map(address => ({ address, priority: priority(address), seen: seenAt.get(address) ?? 0 }))
    .sort((one, other) => one.priority - other.priority || one.seen - other.seen)
    .slice(0, count)
    .map(({ address }) => address)
}

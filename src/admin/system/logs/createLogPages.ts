export const PAGE_SIZE = 50

interface Found {
  logs: unknown[]
  pagination: { offset: number; total: number; truncated: boolean }
}

/**
 * The pages of a log that goes on growing. The service counts from its newest line: without this, lines that were read
 * already would move on to the next page.
 */
export function createLogPages(ask: (offset: number, signal: AbortSignal) => Promise<Found>) {
  /** How many lines there were when reading began, and how many have come in since. */
  let reading: { total: number; newer: number }
  const restart = () => (reading = { total: Infinity, newer: 0 })
  restart()

  async function fetch(page: number, signal: AbortSignal) {
    if (page === 1) restart()
    let { newer } = reading
    const find = () => ask((page - 1) * PAGE_SIZE + newer, signal)
    let found = await find()
    const more = found.pagination.total - reading.total - newer
    if (more > 0) {
      newer += more
      found = await find()
    }
    // What has come in since then counts as found: a few may stand on two pages, but none is left out.
    const total = Math.max(found.pagination.total - newer, 0)
    reading = { total, newer }
    return { ...found, total }
  }
  return { fetch, restart }
}

export const channels = colour => [1, 3, 5].map(at => parseInt(colour.slice(at, at + 2), 16))
export const hex = values =>
  '#' + values.map(value => Math.round(value).toString(16).padStart(2, '0')).join('')
/** Mixes two colours: 0 gives the first, 1 the second. */
export const mix = (a, b, part) => {
  const to = channels(b)
  return hex(channels(a).map((value, i) => value + (to[i] - value) * part))
}

/** The outline that a rubber band round all points would take. */
export function hull(points) {
  const sorted = [...points].sort((a, b) => a[0] - b[0] || a[1] - b[1])
  const turn = (o, a, b) => (a[0] - o[0]) * (b[1] - o[1]) - (a[1] - o[1]) * (b[0] - o[0])
  const half = all => {
    const edge = []
    for (const point of all) {
      while (edge.length > 1 && turn(edge.at(-2), edge.at(-1), point) <= 0) edge.pop()
      edge.push(point)
    }
    return edge.slice(0, -1)
  }
  return [...half(sorted), ...half(sorted.reverse())]
}

/** Drops the points that the eye does not miss. */
export function thin(points, tolerance) {
  const reduce = (from, to) => {
    const [[x1, y1], [x2, y2]] = [points[from], points[to]]
    const length = Math.hypot(x2 - x1, y2 - y1)
    let [farthest, distance] = [from, 0]
    for (let i = from + 1; i < to; i++) {
      const [x, y] = points[i]
      const off = length
        ? Math.abs((x2 - x1) * (y1 - y) - (x1 - x) * (y2 - y1)) / length
        : Math.hypot(x - x1, y - y1)
      if (off > distance) [farthest, distance] = [i, off]
    }
    if (distance <= tolerance) return [points[from], points[to]]
    return [...reduce(from, farthest), ...reduce(farthest, to).slice(1)]
  }
  if (points.length < 4) return points
  const half = points.length >> 1
  return [...reduce(0, half), ...reduce(half, points.length - 1).slice(1)]
}

/** Numbers that look like chance and are the same every time. */
export const chance = seed => () => (seed = (seed * 16807) % 2147483647) / 2147483647

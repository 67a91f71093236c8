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

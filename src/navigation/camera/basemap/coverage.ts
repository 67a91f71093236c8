import type { LatLon } from '@/lib/parseLatLon'

/** Where the service has vector tiles, as longitudes and latitudes: the north-west, and the region around Kaliningrad. */
const OUTLINES = [
  `29.264,55.897 30,55.7 30.701,55.508 31.1,55.62 31.6,56 31.2,56.5 31.45,56.75 32.1,56.95 32.75,57.2 32.95,57.5
  33.7,57.9 33.8,58.25 34.4,58.2 35.3,58.4 36.2,58.45 36.75,58.62 37.2,58.74 37.7,58.68 38.2,58.75 39.2,58.75 39.7,58.5
  40.6,58.65 41.3,58.95 42.6,59.2 43.5,59.3 44.8,59.15 46,59.3 46.3,59.65 46.5,60.1 46.95,60.5 47,60.95 48,60.75
  48.45,60.3 48.5,59.55 49.4,59.15 50.3,59.35 51.2,59.95 52.3,60.15 53.7,60.85 55,61.05 56.3,61.1 57.5,61.4 58.6,61.5
  59.5,61.7 59.6,62.7 59.6,63.8 60.4,64.7 61.9,65.1 63,65.6 64.6,66.4 66.2,67.3 66.4,67.9 65.4,68.3 65.3,69.1 66.8,70.2
  69.5,73.5 72.82,76.857 67.303,82.581 42,82.4 36,79 32,72 31.9,70.1 31,69.85 30.75,69.7 30.3,69.58 29.8,69.42
  29.2,69.22 28.75,69.1 28.35,68.85 28.6,68.2 29.9,67.7 29,67 29.9,66.1 30.05,65.65 29.65,65.2 29.6,64.85 30,64.45
  30.4,64.2 30.5,63.75 31.2,63.2 31.5,62.9 31.1,62.45 30.1,61.85 29.2,61.3 27.75,60.6 27.2,60.2 26.301,59.933 27,59.75
  28,59.5 28.21,59.38 27.85,59.25 27.4,58.8 27.5,58.2 27.3,57.85 27.3,57.5 27.8,57.25 27.65,56.85 28.05,56.4 28.1,56.1
  28.8,55.95 29.264,55.897`,
  `19.338,54.601 19.7,54.4 21.449,54.268 22.8,54.3 22.962,54.835 22.6,55.08 21.9,55.18 21.4,55.3 20.638,55.434 20.2,55.1
  19.6,55 19.338,54.601`,
].map(outline =>
  outline.split(/\s+/).map(point => point.split(',').map(Number) as [lon: number, lat: number]),
)

/** West, south, east and north of all of it. */
export const COVERAGE_BOUNDS: [number, number, number, number] = [19.1, 54.13, 73.41, 82.73]

/** Whoever goes east from inside an outline crosses it an odd number of times. */
export const isInNavigationCoverage = ({ lat, lon }: LatLon): boolean =>
  OUTLINES.some(outline => {
    const crossed = outline.slice(1).filter(([toLon, toLat], index) => {
      const [fromLon, fromLat] = outline[index]!
      if (fromLat > lat === toLat > lat) return false
      return lon < fromLon + ((toLon - fromLon) * (lat - fromLat)) / (toLat - fromLat)
    })
    return crossed.length % 2 === 1
  })

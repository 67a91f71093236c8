/** With letters twice as large a sheet leaves the smallest phones no map. */
const LEAST_FREE = 0.2

/** What stands on the map at its upper edge, and what a sheet or a note covers of it from below. */
export function measureCoveredHeights(area: HTMLElement) {
  const screen = area.closest('.map')
  const boxOf = (part: string) => screen?.querySelector(part)?.getBoundingClientRect()
  const map = area.getBoundingClientRect()
  const above = Math.max(0, (boxOf('.map-free')?.top ?? 0) - map.top)
  const sheet = boxOf('.map-panel, .navigation-camera-state')
  const isBeside = !sheet || sheet.right <= map.left
  const below = isBeside ? 0 : Math.max(0, map.bottom - sheet.top)
  return { above, below: Math.min(below, map.height * (1 - LEAST_FREE) - above) }
}

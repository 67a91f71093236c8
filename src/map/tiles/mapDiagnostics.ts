import { buildApiUrl } from '@/server/apiAddress'
import { getAuthToken } from '@/server/auth/authStorage'

const EVERY_MS = 300_000
const lastTold = new Map<string, number>()

/** Tells the service that a map is not shown as it should be: each fault at most once in five minutes. */
export async function logMapDiagnostic(label: string, data: object = {}) {
  const now = Date.now()
  if (now - (lastTold.get(label) ?? 0) < EVERY_MS) return
  lastTold.set(label, now)
  const token = getAuthToken()
  await fetch(buildApiUrl('/push/client-log'), {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
    body: JSON.stringify({
      platform: 'web',
      version: 'map-diagnostics',
      userAgent: navigator.userAgent,
      logs: [JSON.stringify({ label, data, ts: new Date(now).toISOString() })],
    }),
    keepalive: true,
  }).catch(() => {})
}

/** How much of what lies behind an element it hides, 0 to 1. */
function density({ backgroundColor, opacity }: CSSStyleDeclaration) {
  const [, , , alpha = 1] = backgroundColor.match(/[\d.]+/g)?.map(Number) ?? [0, 0, 0, 0]
  return alpha * Number(opacity)
}

/** Tells what lies over the whole window, and so over the map. */
export function reportFullscreenOverlays(label: string, map: HTMLElement) {
  const others = [...document.body.querySelectorAll('*')].filter(
    element => !element.contains(map) && !map.contains(element),
  )
  const candidates = others.flatMap(element => {
    const { width, height } = element.getBoundingClientRect()
    if (width < 0.9 * innerWidth || height < 0.9 * innerHeight) return []
    const style = getComputedStyle(element)
    if (style.position !== 'fixed' || density(style) < 0.1) return []
    return {
      tag: element.tagName.toLowerCase(),
      id: element.id || null,
      className: element.getAttribute('class'),
      bg: style.backgroundColor,
      opacity: style.opacity,
      zIndex: style.zIndex,
    }
  })
  if (candidates.length) {
    void logMapDiagnostic('fullscreen-overlays', { label, candidates: candidates.slice(0, 5) })
  }
}

/** Looks whether people can see the map. */
export function checkMapBox(
  label: string,
  map: HTMLElement,
  theme: { themeId: string; isDark: boolean; mode: string },
) {
  const { width, height } = map.getBoundingClientRect()
  if (!width || !height) {
    const pane = map.querySelector('.leaflet-tile-pane')
    const style = pane && getComputedStyle(pane)
    const tiles = map.querySelectorAll<HTMLImageElement>('.leaflet-tile-pane img')
    void logMapDiagnostic('map-dom-invalid-size', {
      label,
      themeId: theme.themeId,
      mapSize: { width, height },
      tileCount: tiles.length,
      tilePaneOpacity: style?.opacity ?? 'n/a',
      tilePaneDisplay: style?.display ?? 'n/a',
      tilePaneFilter: style?.filter ?? 'n/a',
      firstTileSrc: tiles[0]?.src.slice(0, 100),
      mapBackground: getComputedStyle(map).backgroundColor,
      htmlClass: document.documentElement.className,
      bodyClass: document.body.className,
      currentIsDark: theme.isDark,
      currentThemeMode: theme.mode,
    })
  }
  reportFullscreenOverlays(label, map)
}

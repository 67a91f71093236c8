import type { TileLayer } from 'leaflet'
import { defineComponent, onBeforeUnmount, ref, watch } from 'vue'
import { useDarkMode } from '@/shell/theme/useDarkMode'
import { useMapStage } from '../mapStage'
import { checkMapBox } from './mapDiagnostics'
import { createTileLayer } from './mapPictures'
import { MAP_THEMES, resolveMapTheme, saveMapTheme, type MapTheme, type MapThemeId } from './mapThemes'
import { prefetchAround, usePrefetchAround } from './offline/prefetch'
import { isThemeUnavailable, showStreetsWhenTilesFail } from './tileHealth'

const CHECKED_AFTER_MS = 1500
/** The library lets new pictures appear in this time. */
const APPEARS_MS = 250

export interface MapThemeControls {
  /** "auto" until there is a map. */
  currentMapTheme: MapThemeId | 'auto'
  /** "auto" goes with the application. Without `persist` the choice holds until the application changes. */
  setMapTheme(id: MapThemeId | 'auto', options?: { persist?: boolean }): void
  updateMapTileLayer(): void
}

/** The streets, by day or by night, or the world from above. It exposes a `MapThemeControls`. */
export const BaseTiles = defineComponent((_, { expose }) => {
  const { map, attach, ownPlace } = useMapStage()
  const { isDark, themeMode } = useDarkMode()
  const currentMapTheme = ref<MapThemeId | 'auto'>('auto')
  const prefetchSoon = usePrefetchAround(map, () => shown)

  /** The newest is on top. What was there stays below it until it covers the map. */
  const layers: TileLayer[] = []
  let shown: MapTheme | undefined
  let endWatch = () => {}
  let check: ReturnType<typeof setTimeout>

  function lay(theme: MapTheme) {
    const layer = createTileLayer(theme)
    if (!attach(layer)) return false
    endWatch()
    endWatch = showStreetsWhenTilesFail(layer, theme, map.getContainer(), () =>
      show(streets(), 'after-setMapTheme'),
    )
    layers.push(layer)
    layer.once('load', () => setTimeout(() => removeBelow(layer), APPEARS_MS))
    return true
  }
  function removeBelow(top: TileLayer) {
    for (const layer of layers.splice(0, layers.indexOf(top))) layer.remove()
  }

  function show(theme: MapTheme, occasion: string) {
    // Day and night are the same pictures.
    if (theme.url !== shown?.url && !lay(theme)) return
    shown = theme
    layers.at(-1)!.getContainer()!.style.filter = theme.filter ?? ''
    map.getContainer().classList.toggle('is-at-night', Boolean(theme.filter))
    currentMapTheme.value = theme.id
    prefetchSoon()
    clearTimeout(check)
    check = setTimeout(() => {
      const state = { themeId: theme.id, isDark: isDark.value, mode: themeMode.value }
      checkMapBox(occasion, map.getContainer(), state)
    }, CHECKED_AFTER_MS)
  }

  const streets = () => MAP_THEMES[isDark.value ? 'dark' : 'osm']
  function updateMapTileLayer() {
    const theme = resolveMapTheme(themeMode.value, isDark.value)
    show(isThemeUnavailable(theme) ? streets() : theme, 'after-updateMapTileLayer')
  }
  watch([isDark, themeMode], updateMapTileLayer, { immediate: true })
  watch(ownPlace, (place, before) => {
    if (place && !before && shown) void prefetchAround(shown, place)
  })

  onBeforeUnmount(() => {
    endWatch()
    clearTimeout(check)
    for (const layer of layers) layer.remove()
  })

  expose({
    currentMapTheme,
    updateMapTileLayer,
    setMapTheme(id: MapThemeId | 'auto', { persist = true } = {}) {
      if (id !== 'auto' && !Object.hasOwn(MAP_THEMES, id)) return
      if (persist) saveMapTheme(id)
      if (id === 'auto') updateMapTileLayer()
      else show(MAP_THEMES[id], 'after-setMapTheme')
    },
  })
  return () => null
})

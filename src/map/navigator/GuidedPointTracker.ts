import { defineComponent, onScopeDispose, watch } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import { hasSpoofRadioProvenance } from '@/location/locationUsagePolicy'
import type { NavigationPosition } from '@/navigation/navigationPosition'
import type { LatLonPair } from '@/navigation/route'
import { predictCurrentPosition, toNavigationPosition } from '@/navigation/toNavigationPosition'
import { useDarkMode } from '@/shell/theme/useDarkMode'
import { useMapStage } from '../mapStage'
import { nextStretch } from '../own/ownMotion'
import { resolveMapTheme } from '../tiles/mapThemes'
import { prefetchRoute } from '../tiles/offline/prefetch'

/** Positions come every second. Without one for so long, people go on as they did. */
const SILENT_MS = 1500
const PREDICT_EVERY_MS = 200
/** As far behind as between two measured positions, the point glides on without a leap. */
const GLIDE_MS = 1000
/** In metres: less is no move, and whoever would be farther ahead has surely gone another way. */
const [LEAST, MOST] = [1, 100]
/** In m/s: slower, the device knows better which way it looks. */
const DRIVING = 1.5

/** Keeps the person's point on the road for as long as they are guided, also where no position can be measured. */
export const GuidedPointTracker = defineComponent(
  (props: { route?: readonly LatLonPair[] }) => {
    const { map, ownFix, guided } = useMapStage()
    const { isDark, themeMode } = useDarkMode()
    let heardAt = 0

    const shownAt = ({ lat, lon, displayLat = lat, displayLon = lon }: NavigationPosition) => ({
      lat: displayLat,
      lon: displayLon,
    })

    function fetchPictures() {
      const theme = resolveMapTheme(themeMode.value, isDark.value)
      if (props.route) prefetchRoute(theme, props.route, map.getZoom())
    }

    function place() {
      const fix = ownFix.value
      if (!fix) return
      const position = toNavigationPosition(fix)
      const isDriving = position.pace! > DRIVING
      if (isDriving) fetchPictures()
      const stretch = nextStretch(guided.value, shownAt(position), fix.isMoving === true)
      guided.value = {
        ...stretch,
        heading: isDriving && position.routeMatched ? position.routeBearing! : null,
        position: { ...position, displayLat: stretch.to.lat, displayLon: stretch.to.lon },
      }
    }
    watch(
      ownFix,
      () => {
        heardAt = Date.now()
        place()
      },
      { immediate: true, flush: 'sync' },
    )
    watch(
      () => props.route,
      () => {
        fetchPictures()
        if (!guided.value?.position.isPredicted) place()
      },
    )

    function goOn() {
      const now = guided.value
      if (!now || Date.now() - heardAt < SILENT_MS || hasSpoofRadioProvenance(now.position)) return
      const position = predictCurrentPosition()
      const meters = position ? distanceMeters(now.to, position) : 0
      if (!position || meters <= LEAST || meters >= MOST) return
      const { heading = null } = position
      guided.value = { ...now, to: shownAt(position), ms: GLIDE_MS, even: true, heading, position }
    }
    const timer = setInterval(goOn, PREDICT_EVERY_MS)
    onScopeDispose(() => {
      clearInterval(timer)
      guided.value = null
    })
    return () => null
  },
  { props: { route: Array } },
)

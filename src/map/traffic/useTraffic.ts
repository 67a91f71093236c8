import { tileLayer, type GridLayer } from 'leaflet'
import { onScopeDispose, ref, watch } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { useNow } from '@/lib/useNow'
import { logger } from '@/server/logger'
import { settings } from '@/settings'
import { useToast } from '@/shell/toasts/useToast'
import { useMapStage } from '../mapStage'
import { boundsOf } from '../viewport'
import { isInRussia } from './inRussia'
import { createJamTiles } from './jamTiles'
import { fetchTrafficLevel } from './trafficLevel'
import t from './trafficTexts'

const { hereTrafficTiles } = settings.hosts
const RENEWED_MS = 15 * 60_000

/** The jams on the roads: in Russia from one service, elsewhere from another, which also tells how bad they are. */
export function useTraffic() {
  const { map, attach } = useMapStage()
  const toast = useToast()
  const reading = useLatest()
  const isShown = ref(false)
  /** From 0 to 10. */
  const level = ref(0)
  let layer: (GridLayer & { renew?: () => void }) | null = null
  let timer: ReturnType<typeof setInterval>

  async function readLevel() {
    const run = reading.start()
    const now = await fetchTrafficLevel(boundsOf(map))
    if (run.current) level.value = now
  }

  function show() {
    const { lat, lng: lon } = map.getCenter()
    const hasLevel = !isInRussia({ lat, lon })
    if (hasLevel && hereTrafficTiles && !settings.hereApiKey) return void toast.info(t('unknownHere'))
    layer = hasLevel ? createForeignTiles() : createJamTiles()
    attach(layer)
    isShown.value = true
    if (!hasLevel) return
    void readLevel()
    timer = setInterval(readLevel, RENEWED_MS)
  }
  function hide() {
    clearInterval(timer)
    reading.end()
    layer?.remove()
    isShown.value = false
    level.value = 0
  }
  onScopeDispose(hide)
  watch(useNow(60_000), () => layer?.renew?.())

  return { isShown, level, toggle: () => (isShown.value ? hide() : show()) }
}

const createForeignTiles = () =>
  tileLayer(
    `${hereTrafficTiles || '/traffic'}/v3/flow/mc/{z}/{x}/{y}/png?apiKey=${encodeURIComponent(settings.hereApiKey)}`,
    { opacity: 0.7, maxZoom: 19, zIndex: 500, crossOrigin: 'anonymous', attribution: '&copy; HERE' },
  ).on('tileerror', () => logger.warn('A picture of the traffic could not be loaded'))

import { computed, shallowRef, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import type { LatLon } from '@/lib/parseLatLon'
import { pause } from '@/lib/pause'
import { useLatest, type Run } from '@/lib/useLatest'
import { isNavigating } from '@/shell/root/presence'
import { readMapDeepLink, type MapDeepLink } from './mapDeepLink'

interface LinkedMap {
  flyTo(lat: number, lon: number, zoom?: number): void
  openEventModal(id: string): unknown
  startNavigationTo(place: LatLon, name: string, options: { requestId?: string }): Promise<boolean>
}

const FLIGHT_MS = 800

/** Does what the address of the map asks for: each thing once, however the address changes around it. */
export function useMapLinks(mapIsThere: Promise<LinkedMap>, openNavigator: () => void) {
  const route = useRoute()
  const router = useRouter()
  const link = computed(() => readMapDeepLink(route.query))
  const searchPrefill = shallowRef<{ text: string; nonce: number } | null>(null)
  const following = useLatest()
  let followed = ''

  async function follow() {
    const asked = JSON.stringify(link.value)
    if (asked === followed) return forgetLink()
    followed = asked
    const run = following.start()
    const isDone = !link.value || (await open(link.value, run))
    if (!run.current) return
    if (isDone) forgetLink()
    // The next change of the address may try it again.
    else followed = ''
  }
  /** A reload goes on with the drive, or stays where it has ended, whatever the map was open for. */
  function forgetLink() {
    if (isNavigating.value && Object.keys(route.query).length) void router.replace({ query: {} })
  }

  /** Whether it could be done. */
  async function open(link: MapDeepLink, run: Run) {
    if (link.kind === 'search') {
      searchPrefill.value = { text: link.text, nonce: (searchPrefill.value?.nonce ?? 0) + 1 }
      openNavigator()
      await router.replace({ query: { ...route.query, navq: undefined } })
      return true
    }
    const map = await mapIsThere
    if (!run.current) return false
    if (link.kind === 'navigate') return map.startNavigationTo(link.place, link.name, link)
    map.flyTo(link.place.lat, link.place.lon, link.zoom)
    if (link.kind === 'event') {
      await pause(FLIGHT_MS, run.signal)
      if (run.current) map.openEventModal(link.eventId)
    }
    return true
  }
  watch(() => route.fullPath, follow, { immediate: true })
  watch(isNavigating, forgetLink)

  return {
    /** The map is open for a certain place. */
    isPlaceAsked: computed(() => Boolean(link.value && 'place' in link.value)),
    /** What the navigator is to look for; the same text counts again with another `nonce`. */
    searchPrefill,
  }
}

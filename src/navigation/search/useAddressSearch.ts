import { ref, watch, type Ref } from 'vue'
import { limit } from '@/lib/limit'
import type { LatLon } from '@/lib/parseLatLon'
import { pause } from '@/lib/pause'
import type { Run } from '@/lib/useLatest'
import { searchAddress } from '@/location/geocoding/geocodingService'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import t from './addressSearchTexts'
import { resolveSearchIntent } from './searchIntent'
import { useCurrentTown } from './useCurrentTown'

const TYPING_MS = 300
const POSITION_MS = 20_000
const MOST_RESULTS = 10
/** Degrees around somebody in which places come first. */
const AROUND = 0.5

interface SearchOptions {
  getPosition: () => LatLon | null
  /** Whether to look only when it is known where "nearby" is. */
  waitsForPosition: () => boolean
}

/** Finds places for a text that is still being typed. */
export function useAddressSearch(
  text: Readonly<Ref<string>>,
  { getPosition, waitsForPosition }: SearchOptions,
) {
  const town = useCurrentTown(getPosition)
  const isOpen = ref(false)
  const isWaiting = ref(false)
  /** The places may be far away. */
  const isAnywhere = ref(false)
  let goOn = () => {}

  async function waitForPosition(run: Run) {
    const waiting = new AbortController()
    goOn = () => waiting.abort()
    run.signal.addEventListener('abort', goOn)
    isWaiting.value = true
    await pause(POSITION_MS, waiting.signal)
    isWaiting.value = false
  }

  const { content, state, load } = useLoad(
    async run => {
      if (!isOpen.value) return null
      await pause(TYPING_MS, run.signal)
      if (run.current && waitsForPosition() && !getPosition()) await waitForPosition(run)
      if (!run.current) return null

      const near = getPosition()
      const words = resolveSearchIntent(text.value.trim(), town.value)
      const places = await searchAddress(words, { limit: MOST_RESULTS, near, viewbox: near && around(near) })
      if (run.current) isAnywhere.value = waitsForPosition() && !near
      return places
    },
    () => t('searchFailed'),
    fallbackTextOnly,
  )

  /** What other words have found is forgotten at once: nobody shall choose it by mistake. */
  function search() {
    content.value = null
    isAnywhere.value = false
    isOpen.value = text.value.trim().length > 1
    void load()
  }
  function close() {
    isOpen.value = false
    void load()
  }
  watch(
    () => Boolean(getPosition()),
    isKnown => {
      if (isWaiting.value) goOn()
      else if (isKnown && isOpen.value) void load()
    },
  )
  return {
    town,
    places: content,
    state,
    isOpen,
    isWaiting,
    isAnywhere,
    search,
    close,
    searchNow: () => goOn(),
  }
}

const around = ({ lat, lon }: LatLon): [west: number, south: number, east: number, north: number] => [
  limit(lon - AROUND, -180, 180),
  limit(lat - AROUND, -90, 90),
  limit(lon + AROUND, -180, 180),
  limit(lat + AROUND, -90, 90),
]

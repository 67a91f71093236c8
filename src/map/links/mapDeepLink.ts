import * as v from 'valibot'
import type { LocationQuery } from 'vue-router'
import { uuid } from '@/lib/defineContract'
import type { LatLon } from '@/lib/parseLatLon'
import { defineTexts } from '@/lib/texts'
import { readPlace } from '@/location/locationFix'

/** What an address of the map asks for. */
export type MapDeepLink =
  | { kind: 'search'; text: string }
  | { kind: 'event'; place: LatLon; zoom: number; eventId: string }
  | { kind: 'navigate'; place: LatLon; name: string; requestId?: string }
  | { kind: 'focus'; place: LatLon; zoom: number }

const t = defineTexts('map.links', { place: ['Точка на карте', 'Place on the map'] })

const PLACE_ZOOM = 17

/** Addresses come from anywhere: one that makes no sense asks for nothing. */
export function readMapDeepLink(query: LocationQuery): MapDeepLink | null {
  const read = (name: string) => [query[name]].flat()[0]?.trim() ?? ''
  if ('person' in query) return null

  const text = read('navq')
  if (text.length >= 2 && text.length <= 240) return { kind: 'search', text }

  const place = readPlace(read('lat'), read('lng') || read('lon'))
  if (!place) return null
  const asked = parseInt(read('zoom'))
  const zoom = asked > 0 ? asked : PLACE_ZOOM
  const eventId = read('eventId')
  if (eventId && eventId.length <= 64) return { kind: 'event', place, zoom, eventId }
  if (read('nav') === '1') {
    const request = read('request')
    const requestId = v.is(uuid, request) ? request : undefined
    return { kind: 'navigate', place, name: read('name') || t('place'), requestId }
  }
  return { kind: 'focus', place, zoom }
}

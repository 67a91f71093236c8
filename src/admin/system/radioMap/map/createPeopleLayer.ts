import IconCar from '~icons/ph/car-profile-fill'
import IconUser from '~icons/ph/user-fill'
import IconSuspect from '~icons/ph/warning-fill'
import { layerGroup, type Map as LeafletMap } from 'leaflet'
import { h, render, watchEffect } from 'vue'
import { moveMarker, stopMarker } from '@/lib/moveMarker'
import type { OnlineUserPosition } from '../onlineUsers'
import { personKind, sourceText, speedText } from '../pointFormats'
import t from '../pointTexts'
import { createPoint } from './createPoint'

/** Who stands before the others. */
const ORDER = { suspect: 2000, helper: 1000, user: 0 }
const SIGNS = { suspect: IconSuspect, helper: IconCar, user: IconUser }

/** How long a marker takes to reach a new position. A driver on the way to help sends the next one about then. */
export const MARKER_MOVE_MS = 1000
/** A shorter step, in pixels, needs no motion. On a map of the whole town, hundreds of them would make it stutter. */
const LEAST_STEP = 3

function createPerson(map: LeafletMap, first: OnlineUserPosition, choose: (id: string) => void) {
  let person = first
  let isFollowed = false
  const marker = createPoint(
    map,
    first,
    {
      draw(face) {
        const kind = personKind(person)
        face.className = `leaflet-marker-icon point point-person point-${kind}`
        face.classList.toggle('is-followed', isFollowed)
        face.ariaLabel = `${person.name}, ${t(`value.${kind}`)}`
        render(h(SIGNS[kind], { ariaHidden: true }), face)
      },
      words: () => [
        person.name,
        t(`value.${personKind(person)}`),
        `${t('field.speed')}: ${speedText(person.speed)}`,
        `${t('field.source')}: ${sourceText(person.source)}`,
      ],
      press: () => choose(person.id),
    },
    { riseOnHover: true, zIndexOffset: ORDER[personKind(first)] },
  )
  return {
    marker,
    show(now: OnlineUserPosition, follows: boolean) {
      if (now === person && follows === isFollowed) return
      const isSameLook =
        follows === isFollowed && now.name === person.name && personKind(now) === personKind(person)
      person = now
      isFollowed = follows
      if (!isSameLook) marker.setIcon(marker.getIcon()).setZIndexOffset(ORDER[personKind(now)])
      const from = map.latLngToLayerPoint(marker.getLatLng())
      const step = from.distanceTo(map.latLngToLayerPoint([now.lat, now.lon]))
      moveMarker(marker, now, { ms: step < LEAST_STEP ? 0 : MARKER_MOVE_MS, even: true })
      const tooltip = marker.getTooltip()
      if (tooltip?.isOpen()) tooltip.update()
    },
  }
}

/** People who are online. Each keeps their marker, so that no press on it is lost while they drive. */
export function createPeopleLayer(
  map: LeafletMap,
  people: () => ReadonlyMap<string, OnlineUserPosition>,
  followed: () => string | null,
  choose: (id: string) => void,
) {
  const layer = layerGroup()
  const shown = new Map<string, ReturnType<typeof createPerson>>()

  watchEffect(() => {
    for (const [id, { marker }] of shown) {
      if (people().has(id)) continue
      stopMarker(marker)
      layer.removeLayer(marker)
      shown.delete(id)
    }
    for (const [id, person] of people()) {
      if (!shown.has(id)) {
        shown.set(id, createPerson(map, person, choose))
        layer.addLayer(shown.get(id)!.marker)
      }
      shown.get(id)!.show(person, id === followed())
    }
  })
  return layer
}

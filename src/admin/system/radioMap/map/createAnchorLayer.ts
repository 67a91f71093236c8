import { divIcon, type FeatureGroup, type Map as LeafletMap, type Marker } from 'leaflet'
import { MarkerCluster, MarkerClusterGroup } from 'leaflet.markercluster'
import { watch } from 'vue'
import { pause } from '@/lib/pause'
import { interfaceLocale } from '@/lib/texts'
import { formatFigure } from '@/ui/formatFigure'
import t from '../pointTexts'
import type { RadioAnchor } from '../radioAnchors'
import radioMapTexts from '../radioMapTexts'
import { createPoint } from './createPoint'
import { translate2dMixin } from './translate2dMixin'

Object.assign(MarkerCluster.prototype, translate2dMixin)

/** How near to each other points stand together, in pixels. */
const RADIUS = { wifi: 50, cell: 80 }

/** So many are drawn in one go: thousands would keep the page from answering. */
const AT_ONCE = 500

/** The types of the library are those of the next Leaflet. */
interface Clusters extends FeatureGroup {
  addLayers(markers: Marker[]): this
  removeLayers(markers: Marker[]): this
}

function createClusters(type: RadioAnchor['type']) {
  return new MarkerClusterGroup({
    maxClusterRadius: RADIUS[type],
    showCoverageOnHover: false,
    // Room for a finger between those that stand at the same place.
    spiderfyDistanceMultiplier: 1.8,
    clusterLabel: cluster =>
      radioMapTexts(`cluster.${type}`, { count: formatFigure(cluster.getChildCount()) }),
    iconCreateFunction: cluster =>
      divIcon({
        className: `cluster point-${type}`,
        html: formatFigure(cluster.getChildCount()),
        iconSize: [44, 44],
      }),
  }) as unknown as Clusters
}

const wordsOf = (anchor: RadioAnchor) =>
  anchor.type === 'wifi'
    ? [
        anchor.ssid || t('value.hidden'),
        `${t('field.bssid')}: ${anchor.bssid}`,
        `${t('field.observations')}: ${formatFigure(anchor.observations)}`,
      ]
    : [
        anchor.operatorName ?? t('value.unknown'),
        `${t('field.cellId')}: ${anchor.cid}`,
        `${t('field.network')}: ${anchor.networkType}`,
      ]

/** All that is known of each, put together only once: a rollback of hundreds looks through the thousands each time. */
const contents = new WeakMap<RadioAnchor, string>()
function contentOf(anchor: RadioAnchor): string {
  const content = contents.get(anchor) ?? JSON.stringify(anchor)
  contents.set(anchor, content)
  return content
}

/** Thousands of anchors, in clusters. Only what has changed of them is drawn anew. */
export function createAnchorLayer(
  map: LeafletMap,
  type: RadioAnchor['type'],
  anchors: () => readonly RadioAnchor[],
  choose: (anchor: RadioAnchor) => void,
) {
  const clusters = createClusters(type)
  /** By all that is known of each. */
  const markers = new Map<string, Marker>()

  const create = (anchor: RadioAnchor) =>
    createPoint(map, anchor, {
      draw(face) {
        face.className = `leaflet-marker-icon point point-${type}`
        face.ariaLabel = `${radioMapTexts(`legend.${type}`)}: ${wordsOf(anchor)[0]}`
      },
      words: () => wordsOf(anchor),
      press: () => choose(anchor),
    })

  watch(
    [anchors, interfaceLocale],
    async ([now, language], [, before], onCleanup) => {
      let isNewest = true
      onCleanup(() => (isNewest = false))
      const wanted = new Map(now.map(anchor => [contentOf(anchor), anchor]))
      const gone = [...markers].filter(([key]) => language !== before || !wanted.has(key))
      clusters.removeLayers(gone.map(([, marker]) => marker))
      for (const [key] of gone) markers.delete(key)

      const missing = [...wanted].filter(([key]) => !markers.has(key))
      while (missing.length && isNewest) {
        const added = missing.splice(0, AT_ONCE).map(([key, anchor]) => [key, create(anchor)] as const)
        clusters.addLayers(added.map(([, marker]) => marker))
        for (const [key, marker] of added) markers.set(key, marker)
        await pause(0)
      }
    },
    { immediate: true },
  )
  return clusters
}

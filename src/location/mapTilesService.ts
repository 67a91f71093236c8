import { getApiOrigin } from '@/server/apiAddress'
import { settings } from '@/settings'

const { streetTiles, openStreetMap } = settings.hosts

/** Where no host is set, the service itself has the pictures. */
export const resolveTileHost = (host: string, ownPath: string) => host || getApiOrigin() + ownPath

export const OSM_TILE_URL = `${resolveTileHost(streetTiles, '/tiles')}/{z}/{x}/{y}.png`

export const OSM_ATTRIBUTION = `&copy; <a href="${openStreetMap}/copyright" target="_blank" rel="noopener">OpenStreetMap contributors</a>`

/** Only safe addresses and those of the page itself are used. */
export const isSafeTileAddress = (template: string) =>
  ['https://', `${location.origin}/`].some(start => template.startsWith(start))

import { settings } from '@/settings'

const { streetTiles, openStreetMap } = settings.hosts

export const OSM_TILE_URL = `${streetTiles || '/tiles'}/{z}/{x}/{y}.png`

export const OSM_ATTRIBUTION = `&copy; <a href="${openStreetMap}/copyright">OpenStreetMap contributors</a>`

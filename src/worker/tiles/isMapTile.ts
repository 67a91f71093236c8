import { settings } from '@/settings'

const { streetTiles, satelliteTiles } = settings.hosts

/** Where no host is set, the service itself has the pictures, beside much else. */
const TILE_PATTERNS = [
  { start: streetTiles || `${location.origin}/tiles`, rest: /^\/\d+\/\d+\/\d+\.png$/ },
  { start: satelliteTiles || `${location.origin}/satellite`, rest: /^\/.+\/MapServer\/tile\/\d+\/\d+\/\d+$/ },
]

/** Whether there is a picture of the map at this address. */
export const isMapTile = (address: string) =>
  TILE_PATTERNS.some(({ start, rest }) => address.startsWith(start) && rest.test(address.slice(start.length)))

import { settings } from '@/settings'

const { yandexMaps, appleMaps, googleMaps, twoGis } = settings.hosts

/* Links that open a drive to a point in other programs. */

type Link = (latitude: number | string, longitude: number | string) => string

/** From where the person is, unless it is told another start, such as "54.71,20.51". */
export const yandexMapsRouteUrl = (lat: number | string, lon: number | string, start = '') =>
  `${yandexMaps}/maps/?rtext=${start}~${lat},${lon}&rtt=auto`

/** Opens the navigator's own application. */
export const yandexNavigatorRouteUrl: Link = (lat, lon) =>
  `yandexnavi://build_route_on_map?lat_to=${lat}&lon_to=${lon}`

export const appleMapsRouteUrl: Link = (lat, lon) => `${appleMaps}/?daddr=${lat},${lon}&dirflg=d`

export const googleMapsRouteUrl: Link = (lat, lon) =>
  `${googleMaps}/maps/dir/?api=1&destination=${lat},${lon}&travelmode=driving`

/** Longitude first. */
export const twoGisRouteUrl: Link = (lat, lon) => `${twoGis}/routeSearch/rsType/car/to/${lon},${lat}`

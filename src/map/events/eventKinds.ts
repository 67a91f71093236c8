import IconRoad from '~icons/ph/road-horizon'
import IconCar from '~icons/ph/car-profile'
import IconPolice from '~icons/ph/police-car'
import IconClosed from '~icons/ph/prohibit'
import IconCamera from '~icons/ph/security-camera'
import IconIce from '~icons/ph/snowflake'
import IconOwn from '~icons/ph/sparkle'
import IconWorks from '~icons/ph/traffic-cone'
import IconAccident from '~icons/ph/warning-fill'
import IconFlood from '~icons/ph/waves'

/** What drivers warn each other of, with the hours that it stays on the map. */
export const eventKinds = {
  accident: { name: 'crash', icon: IconAccident, hours: 2 },
  traffic_jam: { name: 'jam', icon: IconCar, hours: 1 },
  police: { name: 'police', icon: IconPolice, hours: 4 },
  road_work: { name: 'roadworks', icon: IconWorks, hours: 24 },
  road_closed: { name: 'roadClosed', icon: IconClosed, hours: 12 },
  bad_road: { name: 'badRoad', icon: IconRoad, hours: 7 * 24 },
  camera: { name: 'camera', icon: IconCamera, hours: 30 * 24 },
  ice: { name: 'ice', icon: IconIce, hours: 12 },
  flood: { name: 'flood', icon: IconFlood, hours: 6 },
  custom: { name: 'custom', icon: IconOwn, hours: 24 },
} as const

export type EventKind = keyof typeof eventKinds

export const isEventKind = (type: unknown): type is EventKind =>
  typeof type === 'string' && Object.hasOwn(eventKinds, type)

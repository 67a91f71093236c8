import type { State } from '../state'

/** A place that phones are located by: a Wi-Fi network or a phone mast whose position the service has learned. */
interface Learned {
  id: string
  lat: number
  lon: number
  observations: number
  accuracy: number
  isVerified: boolean
  /** Who has told of it. It never leaves the service; without anybody the anchor goes. */
  voters: string[]
}

export interface WifiAnchor extends Learned {
  type: 'wifi'
  bssid: string
  /** Empty for a hidden network. */
  ssid: string
}

export interface CellAnchor extends Learned {
  type: 'cell'
  cellKey: string | null
  mcc: string
  mnc: string
  lac: string
  cid: string
  networkType: string
  operatorName: string
  avgSignalStrength: number | null
}

export type Anchor = WifiAnchor | CellAnchor

export function plantAnchors(_state: State) {}

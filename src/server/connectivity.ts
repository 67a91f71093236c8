import { listen } from '@/lib/listen'

/** What the native shell or the browser reports about the network; any field may be missing. */
export interface ReportedNetwork {
  connected?: boolean | null
  hasInternetCapability?: boolean | null
  validated?: boolean | null
  captivePortal?: boolean | null
  connectionType?: string | null
  isVpn?: boolean | null
  isWifi?: boolean | null
  isCellular?: boolean | null
  isMetered?: boolean | null
}

export const NETWORK_STATUS = {
  ONLINE: 'online',
  OFFLINE: 'offline',
  VPN_BLOCKED: 'vpn-blocked',
  SERVER_UNREACHABLE: 'server-unreachable',
} as const
export type NetworkStatus = (typeof NETWORK_STATUS)[keyof typeof NETWORK_STATUS]

/** How long one answer of the service proves that it can be reached. */
export const API_CONFIRMATION_WINDOW_MS = 30_000

export function normalizeNetworkStatus(reported: ReportedNetwork = {}) {
  const connectionType = String(reported.connectionType || 'unknown').toLowerCase()
  const hasInternetCapability = reported.hasInternetCapability ?? null
  const captivePortal = Boolean(reported.captivePortal)
  return {
    /** A network that can be used: nothing is, behind a captive portal. */
    connected: Boolean(hasInternetCapability ?? reported.connected) && !captivePortal,
    hasInternetCapability,
    validated: Boolean(reported.validated ?? reported.connected),
    captivePortal,
    connectionType,
    isVpn: reported.isVpn === true || connectionType === 'vpn',
    isWifi: Boolean(reported.isWifi),
    isCellular: Boolean(reported.isCellular),
    isMetered: Boolean(reported.isMetered ?? true),
  }
}

export function classifyConnectivity({
  networkStatus,
  apiReachable,
}: {
  networkStatus?: ReportedNetwork
  apiReachable?: boolean
}): NetworkStatus {
  const { connected, isVpn } = normalizeNetworkStatus(networkStatus)
  if (!connected) return NETWORK_STATUS.OFFLINE
  if (apiReachable) return NETWORK_STATUS.ONLINE
  return isVpn ? NETWORK_STATUS.VPN_BLOCKED : NETWORK_STATUS.SERVER_UNREACHABLE
}

export function isNetworkUsable({
  browserOnline = true,
  networkStatus,
}: {
  browserOnline?: boolean
  networkStatus?: ReportedNetwork
} = {}): boolean {
  const { connected, hasInternetCapability } = normalizeNetworkStatus(networkStatus)
  return connected && (browserOnline || hasInternetCapability === true)
}

/** One failed probe on a network that looks fine proves nothing yet. */
export function shouldReportOffline({
  networkStatus,
  failureCount = 0,
}: {
  networkStatus?: ReportedNetwork
  failureCount?: number
}): boolean {
  return !normalizeNetworkStatus(networkStatus).connected || failureCount >= 2
}

export const isApiRecentlyConfirmed = ({ apiReachable = false, lastConfirmedAt = 0 }): boolean =>
  apiReachable || (lastConfirmedAt > 0 && Date.now() - lastConfirmedAt < API_CONFIRMATION_WINDOW_MS)

/** 2, 4, 8, 16, 32, then 60 seconds. */
export const connectivityBackoffDelay = (attempt: number): number =>
  Math.min(2000 * 2 ** (Math.max(1, attempt) - 1), 60_000)

/** Never at once, and never sooner than three seconds after the last probe. */
export const connectivityProbeDelay = ({ lastProbeAt = 0 }): number =>
  Math.max(350, 3000 - Math.max(0, Date.now() - lastProbeAt))

export const API_CONNECTIVITY_SUCCESS_EVENT = 'kivrel:api-connectivity-success'
export const API_CONNECTIVITY_FAILURE_EVENT = 'kivrel:api-connectivity-failure'

/** Our own question whether the service can be reached was answered. */
export const API_PROBE_SUCCESS_EVENT = 'kivrel:api-probe-success'

/** Calls whenever the service answers, whoever has asked it. Like every listener it ends with its scope. */
export function onServiceAnswer(call: () => void) {
  listen(window, API_CONNECTIVITY_SUCCESS_EVENT, call)
  listen(window, API_PROBE_SUCCESS_EVENT, call)
}

const announced = {
  [API_CONNECTIVITY_SUCCESS_EVENT]: { every: 5000, last: 0 },
  [API_CONNECTIVITY_FAILURE_EVENT]: { every: 2000, last: 0 },
}

/** Tells the page, now and then, that the service answered or could not be reached. */
export function announceConnectivity(
  ...[name, detail]:
    | [typeof API_CONNECTIVITY_SUCCESS_EVENT, { status: number }]
    | [typeof API_CONNECTIVITY_FAILURE_EVENT, { code: string; method: string }]
) {
  const event = announced[name]
  const now = Date.now()
  if (Math.abs(now - event.last) < event.every) return // a clock that is set back must not silence it
  event.last = now
  window.dispatchEvent(new CustomEvent(name, { detail }))
}

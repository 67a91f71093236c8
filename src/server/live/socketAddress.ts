import { isNativeShell } from '@/lib/nativeShell'
import { settings } from '@/settings'
import { isLocalSecureOrigin } from '../apiAddress'

/** Where the live connection leads: the configured address, else the host that serves the API. */
export function resolveRealtimeSocketUrl(): string {
  const fromDevice = isNativeShell() || isLocalSecureOrigin(location)
  const scheme = fromDevice || location.protocol === 'https:' ? 'wss' : 'ws'
  const host = fromDevice ? new URL(settings.origin).host : location.host

  const address = settings.socketUrl.replace(/^https:/i, 'wss:').replace(/^http:/i, 'ws:') || host
  return /^wss?:\/\//i.test(address) ? address : `${scheme}://${address}`
}

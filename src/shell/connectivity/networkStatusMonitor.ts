import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { hasNativePlugin, nativePlugin } from '@/lib/nativeShell'
import { withDeadline } from '@/lib/withDeadline'
import { normalizeNetworkStatus, type ReportedNetwork } from '@/server/connectivity'
import { logger } from '@/server/logger'

type ConnectivityStatus = ReturnType<typeof normalizeNetworkStatus>
type Listener = (status: ConnectivityStatus) => void

interface NetworkStatusPlugin {
  getStatus(): Promise<ReportedNetwork>
  startMonitoring(): Promise<unknown>
  stopMonitoring(): Promise<unknown>
  /** Opens the settings of the phone. */
  openVpnSettings(): Promise<unknown>
  addListener(
    name: 'networkChange',
    handler: (status: ReportedNetwork) => void,
  ): Promise<{ remove(): Promise<void> }>
}

const plugin = nativePlugin<NetworkStatusPlugin>('NetworkStatus')
const hasPlugin = () => hasNativePlugin('NetworkStatus')

async function getStatus(): Promise<ConnectivityStatus> {
  if (hasPlugin()) {
    try {
      return normalizeNetworkStatus(await withDeadline(1000, () => plugin.getStatus()))
    } catch (error) {
      logger.warn('Native getStatus failed:', error)
    }
  }
  const connected = navigator.onLine
  return normalizeNetworkStatus({ connected, connectionType: connected ? 'unknown' : 'none' })
}

/** Phones notice more than their browser does, such as a change from one network to another. */
async function followPhone(listener: Listener) {
  const handle = await plugin.addListener('networkChange', status => listener(normalizeNetworkStatus(status)))
  await plugin.startMonitoring()
  return async () => {
    await handle.remove()
    await plugin.stopMonitoring()
  }
}

/** The network of the device: as the phone knows it, else as the browser does. */
export const networkStatusMonitor = {
  getStatus,

  /** Tells the newest status at every change, for as long as a component lives. */
  onNetworkChange(listener: Listener) {
    const tell = async () => listener(await getStatus())
    listen(window, 'online', tell)
    listen(window, 'offline', tell)
    if (!hasPlugin()) return
    const following = followPhone(listener)
    following.catch(error => logger.warn('Native monitoring failed:', error))
    onScopeDispose(() => {
      following.then(stop => stop()).catch(error => logger.warn('Native stopMonitoring failed:', error))
    })
  },

  openVpnSettings: () =>
    plugin.openVpnSettings().catch(error => logger.warn('Unable to open VPN settings:', error)),
}

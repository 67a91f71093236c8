import { computed, onScopeDispose, readonly, ref } from 'vue'
import { listen } from '@/lib/listen'
import { canReachApi } from '@/server/api/reachability'
import {
  API_CONFIRMATION_WINDOW_MS,
  API_CONNECTIVITY_FAILURE_EVENT,
  API_CONNECTIVITY_SUCCESS_EVENT,
  classifyConnectivity,
  connectivityBackoffDelay,
  connectivityProbeDelay,
  isApiRecentlyConfirmed,
  isNetworkUsable,
  NETWORK_STATUS,
  normalizeNetworkStatus,
  shouldReportOffline,
  type NetworkStatus,
} from '@/server/connectivity'
import { networkStatusMonitor } from './networkStatusMonitor'

const { ONLINE, OFFLINE } = NETWORK_STATUS
const PROBE_MS = 4500
/** Between two probes while the service is only believed to be there. */
const IN_DOUBT_MS = 5000
const DISMISSED_MS = 600_000

/** Finds out why nothing new comes: no network, a VPN that hides the service, or the service itself. */
export function useConnectivity() {
  const state = ref<NetworkStatus>(ONLINE)
  const isChecking = ref(false)

  let network = normalizeNetworkStatus({ connected: navigator.onLine })
  let failureCount = 0
  let lastProbeAt = 0
  let lastConfirmedAt = 0
  const nextProbe = planOne(probe)

  async function probe() {
    if (isChecking.value) return probeSoon()
    isChecking.value = true
    lastProbeAt = Date.now()
    network = await networkStatusMonitor.getStatus()
    const isReached = network.connected && (await canReachApi(PROBE_MS))
    isChecking.value = false
    judge(isReached)
  }

  /** By the newest that is known of the network: it may have gone while the service was asked. */
  function judge(isReached: boolean) {
    const apiReachable = isApiRecentlyConfirmed({ apiReachable: isReached, lastConfirmedAt })
    const found = classifyConnectivity({ networkStatus: network, apiReachable })
    if (found === ONLINE) {
      beOnline()
      // What others were answered proves only for a while that the service is there. Lists wait for its next answer.
      const trustEndsIn = lastConfirmedAt + API_CONFIRMATION_WINDOW_MS - Date.now()
      if (!isReached) nextProbe.within(Math.min(trustEndsIn, IN_DOUBT_MS))
      return
    }
    failureCount++
    state.value = shouldReportOffline({ networkStatus: network, failureCount }) ? found : ONLINE
    nextProbe.within(connectivityBackoffDelay(failureCount))
  }

  function beOnline() {
    state.value = ONLINE
    failureCount = 0
    nextProbe.cancel()
  }

  function beOffline() {
    state.value = OFFLINE
    failureCount ||= 1
    nextProbe.within(connectivityBackoffDelay(failureCount))
  }

  const probeSoon = () => nextProbe.within(connectivityProbeDelay({ lastProbeAt }))
  const isUsable = () => isNetworkUsable({ browserOnline: navigator.onLine, networkStatus: network })

  networkStatusMonitor.onNetworkChange(status => {
    network = status
    if (isUsable()) probeSoon()
    else beOffline()
  })
  listen(window, API_CONNECTIVITY_FAILURE_EVENT, probeSoon)
  listen(window, API_CONNECTIVITY_SUCCESS_EVENT, () => {
    // The sign-in page of a hotel's network answers too.
    if (!isUsable()) return beOffline()
    lastConfirmedAt = Date.now()
    beOnline()
  })
  void probe()

  const dismissed = ref<NetworkStatus[]>([])
  let endOfPeace: ReturnType<typeof setTimeout>
  /** Peace from this trouble for a while; another one shows at once. On a bad line they take turns. */
  function dismiss() {
    dismissed.value.push(state.value)
    clearTimeout(endOfPeace)
    endOfPeace = setTimeout(() => (dismissed.value = []), DISMISSED_MS)
  }

  return {
    /** What the person should know of, or null. */
    trouble: computed(() =>
      state.value === ONLINE || dismissed.value.includes(state.value) ? null : state.value,
    ),
    isChecking: readonly(isChecking),
    probe,
    dismiss,
  }
}

/** Of all the times that are asked for only the soonest counts. */
function planOne(call: () => unknown) {
  let plan: { at: number; timer: ReturnType<typeof setTimeout> } | undefined
  let isOver = false

  function cancel() {
    clearTimeout(plan?.timer)
    plan = undefined
  }
  function within(ms: number) {
    const at = Date.now() + ms
    if (isOver || (plan && plan.at <= at)) return
    cancel()
    const begin = () => {
      plan = undefined
      call()
    }
    plan = { at, timer: setTimeout(begin, ms) }
  }
  onScopeDispose(() => {
    isOver = true
    cancel()
  })
  return { within, cancel }
}

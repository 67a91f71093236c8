import { useLatest } from '@/lib/useLatest'
import { withDeadline } from '@/lib/withDeadline'
import { settings } from '@/settings'
import { ANALYTICS_PAGE_TITLES, canonicalLandingUrl } from './landingAddress'
import { loadAnalyticsTagScript, type CounterFunction } from './loadAnalyticsTagScript'

/** One visit to a page: coming back to it is another. */
interface PageVisit {
  path: string
}

/** Nothing is counted but what it is told. */
const OPTIONS = {
  defer: true,
  webvisor: false,
  clickmap: false,
  trackLinks: false,
  trackHash: false,
  accurateTrackBounce: false,
  sendTitle: false,
  disableYtm: true,
  ecommerce: false,
}

const isCanonical = (address: string) => canonicalLandingUrl(address) === address

/** The outside counter. It sees the landing pages alone, and only visitors who come from nowhere else. */
export function createMetricaClient() {
  const counter = Number(settings.analyticsCounter)
  const visits = useLatest()
  let running: CounterFunction | null = null
  let counted: PageVisit | null = null

  /** Every visit has a counter of its own, which knows nothing of the next. */
  function stop() {
    visits.end()
    const send = running
    running = null
    try {
      send?.(counter, 'destruct')
    } catch {
      // Nobody listens to it any more.
    }
  }

  /**
   * Counts a visit, once however often it is asked. Resolves to the number by which the counter knows this
   * browser, or to null.
   */
  async function count(visit: PageVisit): Promise<string | null> {
    stop()
    const run = visits.start()
    const { href, pathname } = location
    const { referrer } = document
    if (visit.path !== pathname || !isCanonical(href) || (referrer && !isCanonical(referrer))) return null
    try {
      const send = await loadAnalyticsTagScript()
      if (!run.current) return null
      running = send
      send(counter, 'init', OPTIONS)
      const title = ANALYTICS_PAGE_TITLES[pathname]
      if (visit !== counted) send(counter, 'hit', href, { title, referer: `${settings.origin}/` })
      counted = visit
      const clientId = await withDeadline(
        1500,
        () => new Promise<string>(answer => send(counter, 'getClientID', answer)),
      )
      return run.current && /^\d{1,32}$/.test(clientId) ? clientId : null
    } catch {
      return null
    }
  }

  return { count, stop }
}

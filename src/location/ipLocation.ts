import { singleFlight } from '@/lib/singleFlight'
import { asRecord } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { settings } from '@/settings'
import { isValidLatLon, type LocationFix } from './locationFix'

const KEPT_MS = 600_000
/** Services that have just failed are left alone for a while. */
const PAUSE_MS = 60_000

let kept: { fix: LocationFix | null; until: number } | undefined

async function ask(url: string): Promise<LocationFix | null> {
  const reply = await withDeadline(5000, async signal => {
    const response = await fetch(url, { signal, credentials: 'omit', referrerPolicy: 'no-referrer' })
    return response.ok ? asRecord(await response.json()) : {}
  }).catch(() => ({}) as Record<string, unknown>)

  const [lat, lon] = [reply.lat ?? reply.latitude, reply.lon ?? reply.longitude]
  if (!isValidLatLon(lat, lon)) return null
  return {
    lat: lat as number,
    lon: lon as number,
    accuracy: 10_000,
    source: 'ip_geoip',
    confidence: 20,
    timestamp: Date.now(),
  }
}

const lookUp = singleFlight(async () => {
  let fix: LocationFix | null = null
  for (const url of settings.ipLocationUrls.slice(0, 2)) fix ??= await ask(url)
  return fix
})

/** The town, roughly, that the internet address belongs to; null when no service tells it. */
export async function locateByIp(): Promise<LocationFix | null> {
  if (kept && Date.now() < kept.until) return kept.fix
  const fix = await lookUp()
  kept = { fix, until: Date.now() + (fix ? KEPT_MS : PAUSE_MS) }
  return fix
}

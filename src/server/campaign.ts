import { devicePlatform, isNativeShell } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'
import { logger } from './logger'

const CAMPAIGN = 'tarvex_utm'
const REFERRAL = 'tarvex_referral'
const VALID_MS = 30 * 24 * 60 * 60_000
const UTM_NAMES = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content'] as const

type Campaign = { [name in (typeof UTM_NAMES)[number]]?: string }
type StoredCampaign = Campaign & { captured_at?: string }

/** Remembers which campaign or which person has led somebody to this address, until they register. */
export function captureUtmParams() {
  const query = new URLSearchParams(location.search)
  const named = UTM_NAMES.map(name => [name, query.get(name)]).filter(([, value]) => value)
  const utm = named.length
    ? {
        ...(Object.fromEntries(named) as Campaign),
        captured_at: new Date().toISOString(),
        landing_page: location.pathname,
      }
    : null
  const codes = ['ref', 'referral', 'referral_code'].map(name => query.get(name))
  const referral = codes.find(code => code?.trim()) ?? null

  const stored =
    (!referral || localStore.write(REFERRAL, referral.toUpperCase().trim())) &&
    (!utm || localStore.write(CAMPAIGN, JSON.stringify(utm)))
  if (stored) return { utm, referral }
  logger.warn('⚠️ Error capturing UTM params:', 'the storage refuses them')
  return { utm: null, referral: null }
}

function readCampaign(): Campaign {
  try {
    const stored = JSON.parse(localStore.read(CAMPAIGN) ?? 'null') as StoredCampaign | null
    const age = Date.now() - Date.parse(stored?.captured_at ?? '')
    if (stored && age >= 0 && age <= VALID_MS) return stored
    localStore.remove(CAMPAIGN)
  } catch (error) {
    logger.warn('⚠️ Error getting UTM params:', error)
  }
  return {}
}

/** What a registration tells of how the person came here, and with which device. */
export function buildRegistrationAttribution() {
  const campaign = readCampaign()
  const device = describeDevice(navigator.userAgent)
  return {
    utm_source: campaign.utm_source ?? null,
    utm_medium: campaign.utm_medium ?? null,
    utm_campaign: campaign.utm_campaign ?? null,
    utm_term: campaign.utm_term ?? null,
    utm_content: campaign.utm_content ?? null,
    referral_code: localStore.read(REFERRAL) || null,
    registration_source: devicePlatform(),
    device_type: isNativeShell() ? devicePlatform() : device.type,
    device_model: device.model,
    os_version: device.version,
    /** Set by a host that serves the page with a version of its own. */
    app_version: (window as { APP_VERSION?: string }).APP_VERSION ?? null,
  }
}

export function clearUtmParams() {
  const cleared = [CAMPAIGN, REFERRAL].map(localStore.remove).every(Boolean)
  if (!cleared) logger.warn('⚠️ Error clearing UTM params:', 'the storage keeps them')
}

const WINDOWS: Record<string, string> = { '10.0': '10/11', '6.3': '8.1', '6.2': '8', '6.1': '7' }

/** Every system also names others that it is like, so the order matters. */
function describeDevice(userAgent: string): { type: string; model: string | null; version: string | null } {
  const find = (pattern: RegExp) => pattern.exec(userAgent)?.[1]?.trim() || null
  const named = (system: string, version: string | null) =>
    version && `${system} ${version.replaceAll('_', '.')}`

  if (/android/i.test(userAgent)) {
    const model = find(/android[ /][\d.]+;([^;)]+)/i)
    return { type: 'android', model, version: named('Android', find(/android\s+([\d.]+)/i)) }
  }
  const model = ['iPhone', 'iPad', 'iPod'].find(name => new RegExp(name, 'i').test(userAgent))
  if (model) return { type: 'ios', model, version: named('iOS', find(/os\s+([\d_]+)/i)) }
  if (/windows/i.test(userAgent)) {
    const version = find(/windows nt\s+([\d.]+)/i)
    const known = version && (WINDOWS[version] ?? version)
    return { type: 'desktop', model: 'Windows PC', version: named('Windows', known) }
  }
  if (/mac/i.test(userAgent)) {
    return { type: 'desktop', model: 'Mac', version: named('macOS', find(/mac os x\s+([\d_]+)/i)) }
  }
  if (/linux/i.test(userAgent)) return { type: 'desktop', model: 'Linux PC', version: 'Linux' }
  return { type: 'desktop', model: null, version: null }
}

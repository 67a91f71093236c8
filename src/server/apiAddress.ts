import { isNativeShell } from '@/lib/nativeShell'
import { parseUrl } from '@/lib/parseUrl'
import { settings } from '@/settings'

const API_PATH = '/api/v1'
const ABSOLUTE = /^https?:\/\//i

const withoutTrailingSlashes = (address: string) => address.replace(/\/+$/, '')

export interface PagePlace {
  hostname?: string
  origin?: string
  protocol?: string
}

/**
 * Whether the page comes from the device itself, as in the phone's application: there is no service behind its
 * own origin. A development server on plain http or on a port of its own is not such a place.
 */
export function isLocalSecureOrigin({ hostname, origin = '', protocol }: PagePlace): boolean {
  let port = ''
  if (origin.trim()) {
    const address = parseUrl(origin)
    if (!address) return false
    hostname ||= address.hostname
    protocol ||= address.protocol
    port = address.port
  }
  const scheme = protocol?.toLowerCase().replace(/:$/, '') ?? ''
  return (
    ['localhost', '127.0.0.1'].includes(hostname?.toLowerCase() ?? '') &&
    ['https', 'file', ...settings.appSchemes].includes(scheme) &&
    ['', '443'].includes(port)
  )
}

/** Where the API lies, absolute or relative to the page. */
export function resolveApiBaseUrl(): string {
  const configured = settings.apiUrl.trim()
  if (configured) return withoutTrailingSlashes(configured)
  if (isNativeShell() || isLocalSecureOrigin(location)) return settings.origin + API_PATH
  if (['localhost', '127.0.0.1'].includes(location.hostname)) {
    return withoutTrailingSlashes(location.origin) + API_PATH
  }
  return API_PATH
}

/** The full address of an API path, for requests that don't go through the REST client. */
export function buildApiUrl(path: string): string {
  if (ABSOLUTE.test(path.trim())) return path
  const rest = path.replace(/^\/api\/v1(?=\/|$)/, '').replace(/^\/+/, '')
  const base = withoutTrailingSlashes(resolveApiBaseUrl())
  return rest ? `${base}/${rest}` : base
}

/** The origin that serves the API and its pictures. */
export function getApiOrigin(): string {
  const base = resolveApiBaseUrl()
  return ABSOLUTE.test(base) ? new URL(base).origin : withoutTrailingSlashes(location.origin)
}

const READY_TO_SHOW = new RegExp(`^(https?|blob|data|file|${settings.appSchemes.join('|')}):`, 'i')

/** An address that a picture or film of the service can be shown from, or null. */
export function resolveMediaUrl(path: string | null | undefined): string | null {
  if (!path?.trim()) return null
  if (READY_TO_SHOW.test(path)) return path
  return getApiOrigin() + (path.startsWith('/') ? path : `/${path}`)
}

import { isNativeShell } from '@/lib/nativeShell'
import { settings } from '@/settings'

const API_PATH = '/api/v1'
const ABSOLUTE = /^https?:\/\//i

/** Where a page comes from that the device serves to itself. */
const OWN_HOSTS = ['localhost', '127.0.0.1']
const OWN_SCHEMES = ['https', 'file', ...settings.appSchemes]

/**
 * Whether the page comes from the device itself, as in the phone's application: there is no service behind its
 * own origin. A development server on plain http or on a port of its own is not such a place.
 */
export const isLocalSecureOrigin = ({ hostname, protocol, port }: Location): boolean =>
  OWN_HOSTS.includes(hostname) && OWN_SCHEMES.includes(protocol.slice(0, -1)) && ['', '443'].includes(port)

/** Where the API lies, absolute or relative to the page. */
export function resolveApiBaseUrl(): string {
  if (settings.apiUrl) return settings.apiUrl
  if (isNativeShell() || isLocalSecureOrigin(location)) return settings.origin + API_PATH
  return OWN_HOSTS.includes(location.hostname) ? location.origin + API_PATH : API_PATH
}

/** The full address of an API path, for requests that don't go through the REST client. */
export function buildApiUrl(path: string): string {
  if (ABSOLUTE.test(path.trim())) return path
  const rest = path.replace(/^\/api\/v1(?=\/|$)/, '').replace(/^\/+/, '')
  return resolveApiBaseUrl() + (rest && `/${rest}`)
}

/** The origin that serves the API and its pictures. */
export function getApiOrigin(): string {
  const base = resolveApiBaseUrl()
  return ABSOLUTE.test(base) ? new URL(base).origin : location.origin
}

/** Whether the service keeps its files there. Any other address may be one that somebody has thought up. */
export const isOwnMedia = ({ origin }: URL): boolean =>
  [getApiOrigin(), settings.mediaOrigin].includes(origin)

const SHOWN_AS_THEY_ARE = ['http', 'blob', 'data', ...OWN_SCHEMES]

/** An address that a picture or film of the service can be shown from, or null. */
export function resolveMediaUrl(path: string | null | undefined): string | null {
  if (!path?.trim()) return null
  const scheme = /^([^:]+):/.exec(path)?.[1]?.toLowerCase()
  if (scheme && SHOWN_AS_THEY_ARE.includes(scheme)) return path
  return getApiOrigin() + (path.startsWith('/') ? path : `/${path}`)
}

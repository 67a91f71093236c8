import { asRecord } from '@/lib/unknown'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import { logger } from '@/server/logger'
import { settings } from '@/settings'

/** What the service has told last. */
let known: RTCIceServer[] | null = null

const isText = (value: unknown): value is string => typeof value === 'string' && value !== ''

/** One address that the browser can't use would keep it from opening any line. */
function usableUrls(urls: unknown, hasCredentials: boolean): string[] {
  const usable = hasCredentials ? /^(stun|turn)s?:\S+$/i : /^stuns?:\S+$/i
  return [urls].flat().filter(url => isText(url) && usable.test(url)) as string[]
}

/** The servers in a reply that help two devices find each other, or null. */
export function normalizeIceServers(told: unknown): RTCIceServer[] | null {
  const list = readReplyList(told, 'iceServers') ?? []
  const servers = list.map(asRecord).flatMap(({ urls, username, credential }) => {
    const credentials = isText(username) && isText(credential) ? { username, credential } : null
    const usable = usableUrls(urls, credentials !== null)
    if (!usable.length) return []
    return [{ urls: usable.length === 1 ? usable[0]! : usable, ...credentials }]
  })
  return servers.length ? servers : null
}

const fallbackIceServers = (): RTCIceServer[] => settings.stunServers.map(urls => ({ urls }))

/** Fetches the ICE servers for calls whose own reply names none. */
export async function preloadIceServers() {
  try {
    known = normalizeIceServers(await apiService.getCallIceServers()) ?? known
  } catch (failure) {
    logger.warn('Failed to load ICE servers, using defaults:', failure)
  }
}

export function iceServersOrFallback(toldWithCall: unknown): RTCIceServer[] {
  known = normalizeIceServers(toldWithCall) ?? known
  return known ?? fallbackIceServers()
}

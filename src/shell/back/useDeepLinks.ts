import { onScopeDispose } from 'vue'
import { useRouter, type Router } from 'vue-router'
import { isNativeShell } from '@/lib/nativeShell'
import { parseUrl } from '@/lib/parseUrl'
import { captureUtmParams } from '@/server/campaign'
import { logger } from '@/server/logger'
import { settings } from '@/settings'
import { appPlugin } from '../native/appPlugin'

const { hostname } = new URL(settings.origin)
const DEEP_LINK_HOSTS = [hostname, `www.${hostname}`]
const DEEP_LINK_SCHEMES = ['kivrel:', ...settings.appPackages.map(name => `${name}:`)]
/** Phones tell of one link twice. */
const REPEATED_MS = 1500

/** Where a link leads inside the application, or null when it isn't one of ours. */
export function deepLinkTarget(raw: unknown): string | null {
  const url = typeof raw === 'string' ? parseUrl(raw.trim()) : null
  if (!url) return null
  const { protocol, host, pathname, search, hash } = url
  const isWebLink = protocol === 'https:' && DEEP_LINK_HOSTS.includes(url.hostname)
  if (!isWebLink && !DEEP_LINK_SCHEMES.includes(protocol)) return null
  const path = (isWebLink || !host ? '' : `/${host}`) + pathname || '/'
  return path.startsWith('/') && !path.startsWith('//') ? path + search + hash : null
}

export function createDeepLinkHandler(router: Router) {
  let last = { link: '', at: 0 }

  /** Whether the link was ours and has been followed. */
  return async function handleDeepLink(raw: unknown): Promise<boolean> {
    const target = deepLinkTarget(raw)
    if (!target) {
      logger.warn('📱 DeepLink: Rejected untrusted or malformed URL')
      return false
    }
    const now = Date.now()
    if (raw === last.link && now - last.at < REPEATED_MS) return true
    last = { link: raw as string, at: now }
    try {
      const { fullPath } = router.resolve(target)
      if (fullPath !== router.currentRoute.value.fullPath) await router.push(fullPath)
      captureUtmParams()
      return true
    } catch (error) {
      logger.error('📱 DeepLink: the screen could not be opened:', error)
      return false
    }
  }
}

/** Follows the links that open the phone's application, also the one that has started it. */
export function useDeepLinks() {
  if (!isNativeShell()) return
  const handleDeepLink = createDeepLinkHandler(useRouter())

  async function follow() {
    const handle = await appPlugin.addListener('appUrlOpen', ({ url }) => handleDeepLink(url))
    const launch = await appPlugin.getLaunchUrl()
    if (launch?.url) await handleDeepLink(launch.url)
    return handle
  }

  const following = follow().catch(error => {
    logger.warn('The native link handler is unavailable:', error)
  })
  onScopeDispose(async () => (await following)?.remove())
}

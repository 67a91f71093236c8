import { useRouter, type Router } from 'vue-router'
import { endListenerWithScope } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { parseUrl } from '@/lib/parseUrl'
import { sessionStore } from '@/lib/safeStorage'
import { appPlugin } from '@/phone/appPlugin'
import { captureUtmParams } from '@/server/campaign'
import { logger } from '@/server/logger'
import { settings } from '@/settings'

const { hostname } = new URL(settings.origin)
const DEEP_LINK_HOSTS = [hostname, `www.${hostname}`]
const DEEP_LINK_SCHEMES = ['kivrel:', ...settings.appPackages.map(name => `${name}:`)]
/** The link that has started the application, once it has been followed. */
const FOLLOWED_LINK = 'kivrel:launch-link'
/** Phones tell of one link twice. */
const REPEATED_MS = 1500

/** Where a link leads inside the application, or null when it isn't one of ours. */
export function deepLinkTarget(raw: unknown): string | null {
  const url = typeof raw === 'string' ? parseUrl(raw.trim()) : null
  if (!url) return null
  const { protocol, hostname, pathname, search, hash, href } = url
  let target = pathname + search + hash
  if (DEEP_LINK_SCHEMES.includes(protocol)) {
    // kivrel://chat/42: a browser from before 2025 finds no host in such an address.
    const rest = href.slice(protocol.length).replace(/^\/\//, '')
    target = rest.startsWith('/') ? rest : `/${rest}`
  } else if (protocol !== 'https:' || !DEEP_LINK_HOSTS.includes(hostname)) return null
  return target.startsWith('//') ? null : target
}

function createDeepLinkHandler(router: Router) {
  let last = { link: '', at: 0 }

  /** Whether the link was ours and has been followed. */
  return async function handleDeepLink(raw: unknown): Promise<boolean> {
    const target = deepLinkTarget(raw)
    if (!target) {
      logger.warn('📱 DeepLink: Rejected untrusted or malformed URL')
      return false
    }
    const now = performance.now()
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
    const listening = appPlugin.addListener('appUrlOpen', ({ url }) => handleDeepLink(url))
    endListenerWithScope(listening)
    await listening
    const launch = await appPlugin.getLaunchUrl()
    // The phone tells of it after every reload, too, when people have long gone on.
    if (launch?.url && sessionStore.read(FOLLOWED_LINK) !== launch.url) {
      sessionStore.write(FOLLOWED_LINK, launch.url)
      await handleDeepLink(launch.url)
    }
  }
  follow().catch(error => logger.warn('The native link handler is unavailable:', error))
}

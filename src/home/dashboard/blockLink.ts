import type { Router } from 'vue-router'
import { isNativeShell } from '@/lib/nativeShell'
import { parseUrl } from '@/lib/parseUrl'
import { settings } from '@/settings'

/** Where an operator's card leads: to a screen, or out of the application in a window of its own. Null is nowhere. */
export function blockLink(address: string, router: Pick<Router, 'resolve'>) {
  // The phone's own application serves the page to itself.
  const origin = isNativeShell() ? settings.origin : location.origin
  const url = address && address !== '#' ? parseUrl(address, origin) : null
  if (url?.protocol !== 'https:' && url?.protocol !== 'http:') return null

  const to = url.pathname + url.search + url.hash
  const isScreen = url.origin === origin && router.resolve(to).name !== 'not-found'
  return isScreen ? { to } : { href: url.href, target: '_blank', rel: 'noopener noreferrer' }
}

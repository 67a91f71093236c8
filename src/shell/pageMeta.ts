import type { RouteLocationNormalized } from 'vue-router'
import { settings } from '@/settings'

/** Screens that anybody may open but that say nothing to somebody who searches. */
export const NOINDEX_ROUTE_NAMES = [
  'login',
  'register',
  'forgot-password',
  'reset-password',
  'email-verified',
  'not-found',
]

/** Tells search engines and link previews what page this is. */
export function applyRouteSeo({ name, path, meta }: RouteLocationNormalized) {
  const isPrivate = meta.requiresAuth || meta.requiresAdmin || meta.noindex
  setNoindex(isPrivate || NOINDEX_ROUTE_NAMES.includes(String(name)))

  const address = settings.origin + path
  document.querySelector('link[rel="canonical"]')?.setAttribute('href', address)
  document.querySelector('meta[property="og:url"]')?.setAttribute('content', address)
}

/** The attribute tells this tag from one that the page may bring itself. */
function setNoindex(isWanted: boolean) {
  const present = document.querySelector('meta[data-route-robots]')
  if (!isWanted) present?.remove()
  else if (!present) {
    const robots = Object.assign(document.createElement('meta'), { name: 'robots', content: 'noindex' })
    robots.dataset.routeRobots = ''
    document.head.append(robots)
  }
}

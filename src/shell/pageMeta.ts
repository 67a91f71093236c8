import type { RouteLocationNormalized } from 'vue-router'
import { settings } from '@/settings'

/** Tells search engines and link previews what page this is. */
export function applyRouteSeo({ path, meta }: RouteLocationNormalized) {
  setNoindex(Boolean(meta.requiresAuth || meta.requiresAdmin || meta.noindex))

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

import type { RouterHistory } from 'vue-router'
import { parseUrl } from '@/lib/parseUrl'
import type { captureUtmParams } from '@/server/campaign'
import { settings } from '@/settings'

/** The only pages that may be counted, with the titles under which they are. */
export const ANALYTICS_PAGE_TITLES: Record<string, string> = {
  '/': 'Kivrel',
  '/register': 'Регистрация — Kivrel',
}

const ANALYTICS_CAMPAIGNS = ['kivrel_northwest_pilot_20261004', 'kivrel_northwest_pilot_20261109']

/** What our own advertisements add to the address. */
const ALLOWED: Record<string, (value: string) => boolean> = {
  utm_source: value => value === 'yandex',
  utm_medium: value => value === 'cpc',
  utm_campaign: value => ANALYTICS_CAMPAIGNS.includes(value),
  yclid: value => /^\d{1,32}$/.test(value),
  utm_term: () => true,
  utm_content: () => true,
}

/** The address of a landing page without what the visitor has searched for; null for any other address. */
export function canonicalLandingUrl(address: string): string | null {
  const url = parseUrl(address)
  if (url?.origin !== settings.origin || url.username || url.password || url.hash) return null
  if (!Object.hasOwn(ANALYTICS_PAGE_TITLES, url.pathname)) return null

  const params = [...url.searchParams]
  const names = new Set(params.map(([name]) => name))
  const isAllowed = params.every(([name, value]) => Object.hasOwn(ALLOWED, name) && ALLOWED[name]!(value))
  const isCampaign = ['utm_source', 'utm_medium', 'utm_campaign'].every(name => names.has(name))
  if (!isAllowed || names.size < params.length || (params.length && !isCampaign)) return null

  url.searchParams.delete('utm_term')
  url.searchParams.delete('utm_content')
  return url.href
}

/** Takes out of the address bar what the visitor has searched for, once the campaign is kept elsewhere. */
export function canonicalizeLandingAddress(
  history: RouterHistory,
  { utm }: ReturnType<typeof captureUtmParams>,
) {
  const canonical = canonicalLandingUrl(location.href)
  if (!canonical || canonical === location.href) return
  const kept: Record<string, string | undefined> = utm ?? {}
  const campaign = [...new URLSearchParams(location.search)].filter(([name]) => name.startsWith('utm_'))
  if (campaign.every(([name, value]) => kept[name] === value)) {
    history.replace(canonical.slice(settings.origin.length))
  }
}

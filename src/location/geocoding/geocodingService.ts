import type { LatLon } from '@/lib/parseLatLon'
import { pause } from '@/lib/pause'
import type { Locale } from '@/lib/texts'
import { asRecord, parseJson } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { buildApiUrl } from '@/server/apiAddress'
import { settings } from '@/settings'
import { isValidLatLon } from '../locationFix'
import { readResult, type GeocodeResult } from './geocodeResult'
import { prioritizeResults } from './prioritizeResults'

/* Finds places by their names and names for places. A failure is always "Geocoding unavailable". */

const unavailable = () => new Error('Geocoding unavailable')

interface SearchOptions {
  limit?: number
  /** Russia or three letters of another country, several with commas between them; empty for the whole world. */
  countryCode?: string
  /** West, south, east, north. */
  viewbox?: Box | null
  /** Whether to leave out what lies outside the viewbox. */
  bounded?: boolean
  near?: LatLon | null
  locale?: Locale
}
type Box = [west: number, south: number, east: number, north: number]

const WORLD: Box = [-180, -90, 180, 90]
const isBox = ([west, south, east, north]: Box) =>
  isValidLatLon(south, west) && isValidLatLon(north, east) && west < east && south < north

/** Places for words that are still being typed, the most useful for a driver first. */
export async function searchAddress(
  text: string,
  { limit = 5, countryCode = 'ru', viewbox, bounded = false, near, locale = 'ru' }: SearchOptions = {},
): Promise<GeocodeResult[]> {
  const words = text.trim()
  if (words.length < 2) return []

  const here = near && isValidLatLon(near.lat, near.lon) ? near : null
  const box = viewbox && isBox(viewbox) ? viewbox : null
  const countries = countryCode.toUpperCase().split(',').filter(Boolean)
  const codes = countries.map(code => (code === 'RU' ? 'RUS' : code))
  if ((bounded && !box) || codes.some(code => !/^[A-Z]{3}$/.test(code))) throw unavailable()

  const most = String(Math.min(Math.max(Math.trunc(limit), 1), 100))
  const query = new URLSearchParams({ q: words, lang: locale, show: 'details', limit: most })
  const centre = here ?? (box && { lat: (box[1] + box[3]) / 2, lon: (box[0] + box[2]) / 2 })
  if (centre && !bounded) query.append('at', `${centre.lat},${centre.lon}`)
  else query.append('in', `bbox:${box ?? WORLD}`)
  if (codes.length) query.append('in', `countryCode:${codes}`)

  const places = (await ask('autosuggest', query)).map(readResult)
  return prioritizeResults(
    places.filter(place => place !== null),
    words,
    here,
  )
}

/** The place that an address most likely means, perhaps near another one; null when there is none. */
export async function geocodeAddress(
  text: string,
  locale: Locale = 'ru',
  near?: LatLon | null,
): Promise<GeocodeResult | null> {
  const address = text.trim()
  if (!address) return null
  const query = new URLSearchParams({ q: address, lang: locale, limit: '1' })
  if (near) query.append('at', `${near.lat},${near.lon}`)
  const [item] = await ask('geocode', query)
  if (!item) return null
  const place = readResult(item)
  if (!place) throw unavailable()
  return place
}

/** What stands at a point; null when nobody knows, for whatever reason. */
export async function reverseGeocode(
  lat: number,
  lon: number,
  locale: Locale = 'ru',
): Promise<GeocodeResult | null> {
  if (!isValidLatLon(lat, lon)) return null
  try {
    const query = new URLSearchParams({ at: `${lat},${lon}`, lang: locale, limit: '1' })
    const [item] = await ask('revgeocode', query)
    return item ? readResult(item) : null
  } catch {
    return null
  }
}

const { hereAutosuggest, hereGeocode, hereReverseGeocode } = settings.hosts
const hosts = { autosuggest: hereAutosuggest, geocode: hereGeocode, revgeocode: hereReverseGeocode }
type Endpoint = keyof typeof hosts

const KEPT_MS = 5 * 60_000
const answers = new Map<string, { items: Promise<unknown[]>; until: number }>()

/** The same question within five minutes gets the same answer, also while the first one is on its way. */
function ask(endpoint: Endpoint, query: URLSearchParams): Promise<unknown[]> {
  const question = `${endpoint}?${query}`
  const known = answers.get(question)
  if (known && Date.now() < known.until) return known.items

  const answer = { items: request(endpoint, query), until: Infinity }
  answers.set(question, answer)
  answer.items.then(
    () => (answer.until = Date.now() + KEPT_MS),
    () => answers.delete(question),
  )
  return answer.items
}

/** The outside service allows one request a second: each waits until the one before it is that old. */
let free = Promise.resolve()
function nextTurn() {
  const turn = free
  free = turn.then(() => pause(1000))
  return turn
}

async function request(endpoint: Endpoint, query: URLSearchParams): Promise<unknown[]> {
  await nextTurn()
  const headers = { Accept: 'application/json', 'Accept-Language': query.get('lang')! }

  /** Nothing for a refusal: whoever refuses has been reached. */
  async function send(url: string, init: RequestInit) {
    const response = await fetch(url, { ...init, credentials: 'omit', redirect: 'error' })
    return response.ok ? response.text() : null
  }
  const askDirectly = (signal: AbortSignal) =>
    send(`${hosts[endpoint]}/v1/${endpoint}?${query}&apiKey=${encodeURIComponent(settings.hereApiKey)}`, {
      headers,
      signal,
    })
  const askThroughOurService = (signal: AbortSignal) =>
    send(buildApiUrl(`/routing/geocoding/${endpoint}`), {
      method: 'POST',
      headers: { ...headers, 'Content-Type': 'application/json' },
      body: JSON.stringify({ params: String(query) }),
      signal,
    })

  try {
    const reply = await withDeadline(12_000, signal =>
      settings.hereApiKey
        ? withDeadline(4000, askDirectly).catch(() => askThroughOurService(signal))
        : askThroughOurService(signal),
    )
    const { items } = asRecord(parseJson(reply))
    if (Array.isArray(items)) return items
  } catch {
    // Told below, like an answer that makes no sense.
  }
  throw unavailable()
}

/// <reference types="vite/client" />
import { parseLatLon } from './lib/parseLatLon.ts'
import { parseUrl } from './lib/parseUrl.ts'

/**
 * What is decided for a deployment: read from the environment or from the file .env.local when the application
 * is built. Nothing has to be set, and an illegal value ends the build. Everything here reaches the browser,
 * so no secrets. What is not available in a deployment is an empty text or list.
 */
export function readBuildSettings(env: Record<string, unknown>) {
  const text = (name: string, byDefault = '') => String(env[name] ?? '').trim() || byDefault
  const list = (name: string, byDefault = '') => text(name, byDefault).split(/,?\s+/).filter(Boolean)

  function wrong(name: string, rule: string, value: string) {
    const error = new Error(`${name} must be ${rule}, not "${value}".`)
    // The build prints the stack as well, and nobody would find the sentence above it.
    error.stack = String(error)
    return error
  }

  /** For what would be built all the same, and fail on every screen that needs it. */
  function matching(name: string, pattern: RegExp, rule: string, value = text(name)) {
    if (!value || pattern.test(value)) return value
    throw wrong(name, rule, value)
  }

  /** An address in the form that browsers give it, in which nothing can end the markup around it. */
  function address(name: string, value: string, scheme = 'http') {
    const url = parseUrl(value)
    if (url?.protocol.startsWith(scheme)) return url
    throw wrong(name, `an address that begins with ${scheme}s://`, value)
  }
  function origin(name: string, byDefault = '', scheme?: string) {
    const value = text(name, byDefault)
    return value && address(name, value, scheme).origin
  }

  /** A full address, or a path on the page's own origin. */
  const link = (name: string, value = text(name)) =>
    value && !value.startsWith('/') ? address(name, value).href : value
  const endpoint = (name: string) => link(name, text(name).replace(/\/+$/, ''))

  function place(name: string, byDefault: string) {
    const value = text(name, byDefault)
    const [, lat, lon] = /^(-?[\d.]+), ?(-?[\d.]+)$/.exec(value) ?? []
    const found = parseLatLon(lat, lon)
    if (found) return found
    throw wrong(name, `a latitude and a longitude like "${byDefault}"`, value)
  }

  /** Written as JSON: VITE_LINKS='{"telegram":"https://…"}' */
  function texts(name: string, keys: string[]): Record<string, string> {
    try {
      const given = JSON.parse(text(name, '{}'))
      for (const key in given)
        if (!keys.includes(key) || typeof given[key] !== 'string') throw new TypeError(key)
      return given
    } catch {
      throw wrong(name, `JSON with texts for any of: ${keys.join(', ')}`, text(name))
    }
  }

  /** Addresses, of which only those that differ have to be given. */
  function group<Entries extends Record<string, string>>(
    name: string,
    part: 'href' | 'origin',
    byDefault: Entries,
  ): Entries {
    const entries = Object.entries({ ...byDefault, ...texts(name, Object.keys(byDefault)) })
    const read = ([key, value]: [string, string]) => [key, value && address(`${key} in ${name}`, value)[part]]
    return Object.fromEntries(entries.map(read)) as Entries
  }

  /** A project with a fault would be built all the same, and nobody would hear of a message. */
  function cloud(name: string) {
    if (!text(name)) return null
    const needed = {
      apiKey: /^[\w-]{39}$/,
      projectId: /^[\w-]+$/,
      messagingSenderId: /^\d+$/,
      appId: /^\d+:\d+:web:[\da-f]+$/,
    }
    const project = texts(name, [...Object.keys(needed), 'authDomain', 'storageBucket', 'measurementId'])
    for (const [key, form] of Object.entries(needed)) {
      const { [key]: value = '' } = project
      if (!form.test(value)) throw wrong(`${key} in ${name}`, 'as the console of the cloud shows it', value)
    }
    return project
  }
  const cloudProject = cloud('VITE_CLOUD_PROJECT')
  const vapidKey = matching('VITE_VAPID_KEY', /^(local|B[A-P][\w-]{85})$/, 'a public key of 87 characters')

  return {
    /** The public address of the service: shared links lead there, and the phone app finds the API there. */
    origin: origin('VITE_ORIGIN', 'https://kivrel.example'),
    /** Address of the API, when it isn't /api/v1 on the page's own origin. */
    apiUrl: matching(
      'VITE_API_URL',
      /\/api\/v1$/,
      'an address that ends with /api/v1',
      endpoint('VITE_API_URL'),
    ),
    /** Address of the live connection, when it isn't the page's own host. */
    socketUrl: matching(
      'VITE_SOCKET_URL',
      /^((http|ws)s?:\/\/)?[^:/]+(:\d+)?(\/.*)?$/i,
      'an address that begins with https:// or wss://, or a host',
    ),
    /** Name of the header by which requests say that somebody has the application in front of them; empty for none. */
    foregroundHeader: matching(
      'VITE_FOREGROUND_HEADER',
      /^[\w-]+$/,
      'the name of a header',
      String(env.VITE_FOREGROUND_HEADER ?? 'X-App-State').trim(),
    ),
    /** Address of a route planner of your own, when it isn't the API's. */
    routingApiUrl: endpoint('VITE_ROUTING_API_URL'),
    /** Where the vector map's tiles, fonts and signs lie, when it isn't the service itself. */
    mapAssetOrigin: origin('VITE_MAP_ASSET_ORIGIN'),
    /** Where a map begins that knows no place: latitude and longitude. */
    mapStart: place('VITE_MAP_START', '55.755819,37.617644'),
    /** Second origin, beside the service's, whose pictures and films may be published to Instagram. */
    mediaOrigin: origin('VITE_MEDIA_ORIGIN', 'https://media.kivrel.example'),
    /** Relay for live talks with the assistant, when it isn't on the host of the live connection. */
    voiceRelay: origin('VITE_VOICE_RELAY', '', 'ws'),
    /** A public host that the page should connect to early. Not the counter's: that would be before consent. */
    scriptHost: origin('VITE_SCRIPT_HOST'),
    /** The operator's own words at the foot of the landing page, such as who holds the rights. */
    rightsNotice: text('VITE_RIGHTS_NOTICE'),
    /** What people type to confirm that their account shall be deleted; the service must expect the same. */
    deletionPhrase: text('VITE_DELETION_PHRASE', 'УДАЛИТЬ'),

    /** Package names of the phone app: its own build, then the store's. They also open it by link. */
    appPackages: list('VITE_APP_PACKAGES', 'example.kivrel.app example.kivrel.store'),
    /** Schemes under which the phone app serves the page to itself. */
    appSchemes: list('VITE_APP_SCHEMES', 'capacitor ionic'),

    /** What the operator has to say of the program's rights, behind its version. */
    versionNotice: text('VITE_VERSION_NOTICE'),

    /** The app on Google Play and on RuStore (`android`), and the project's channels; an empty one isn't shown. */
    links: group('VITE_LINKS', 'href', {
      googlePlay: 'https://play.google.com/store/apps/details?id=example.kivrel.app',
      android: 'https://www.rustore.ru/catalog/app/example.kivrel.store',
      telegram: 'https://telegram.invalid/kivrel',
      max: 'https://max.invalid/kivrel',
      instagram: 'https://instagram.invalid/kivrel',
      vk: 'https://vk.invalid/kivrel',
    }),
    /** Host of the messenger's public links: to the bot that confirms phone numbers, and to votes. */
    telegramHost: matching('VITE_TELEGRAM_HOST', /^[^/:]+$/, 'a host like t.me') || 't.me',
    /** The Instagram account that articles are published to. */
    instagramAccount: text('VITE_INSTAGRAM_ACCOUNT', 'kivrel'),

    /** Outside services that the page talks to or links to. */
    hosts: group('VITE_HOSTS', 'origin', {
      // The hosts of tiles and traffic are empty where the service itself has them.
      streetTiles: 'https://tile.openstreetmap.org',
      satelliteTiles: 'https://server.arcgisonline.com',
      openStreetMap: 'https://www.openstreetmap.org',
      yandexMaps: 'https://yandex.ru',
      yandexTrafficTiles: 'https://core-jams-rdr-cache.maps.yandex.net',
      googleMaps: 'https://www.google.com',
      appleMaps: 'https://maps.apple.com',
      twoGis: 'https://2gis.ru',
      hereRouting: 'https://router.hereapi.com',
      hereTraffic: 'https://data.traffic.hereapi.com',
      hereTrafficTiles: 'https://traffic.maps.hereapi.com',
      hereAutosuggest: 'https://autosuggest.search.hereapi.com',
      hereGeocode: 'https://geocode.search.hereapi.com',
      hereReverseGeocode: 'https://revgeocode.search.hereapi.com',
      instagram: 'https://www.instagram.com',
      vkSignIn: 'https://id.vk.com',
    }),
    /** Key for HERE: routes with traffic, traffic outside Russia, address search. */
    hereApiKey: text('VITE_HERE_API_KEY'),
    /** Up to two services that tell the rough place of an internet address, asked when the device can't. */
    ipLocationUrls: list('VITE_IP_LOCATION_URLS').map(url => link('VITE_IP_LOCATION_URLS', url)),
    /** Help two phones find each other for a call, when the service names no servers for it. */
    stunServers: list('VITE_STUN_SERVERS', 'stun:stun.l.google.com:19302 stun:stun1.l.google.com:19302').map(
      url => matching('VITE_STUN_SERVERS', /^stuns?:[^/?,]+$/i, 'addresses like stun:a.example:3478', url),
    ),

    /** Number of the Yandex Metrica counter. */
    analyticsCounter: matching('VITE_ANALYTICS_COUNTER', /^\d+$/, 'a number'),
    /** Script of that counter, loaded only after consent. */
    analyticsScript: link('VITE_ANALYTICS_SCRIPT') || 'https://mc.yandex.ru/metrika/tag.js',

    /** The cloud project through which the service sends push messages to browsers. */
    cloudProject,
    /** The project's public key for them; empty when browsers get none, since one of the two is missing. */
    vapidKey: cloudProject || vapidKey === 'local' ? vapidKey : '',
  }
}

/** The build's own configuration reads this file too, and has no `import.meta.env`. */
export const settings = readBuildSettings(import.meta.env ?? {})

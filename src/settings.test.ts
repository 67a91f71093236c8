/*
 * Feeds `readBuildSettings` small environments and checks both what comes out and the sentence
 * with which a faulty value is refused. Each call reads only the object it is given, so the cases
 * don't influence each other, and whatever a case leaves out takes its default.
 */
import { expect, it } from 'vitest'
import { readBuildSettings } from './settings'
import { testCloudProject, testVapidKey } from './testCloudProject'

/**
 * A field changed to `undefined` is dropped by `JSON.stringify`, so it counts as missing rather
 * than as a wrong text.
 */
const cloud = (changed: object) => ({
  VITE_CLOUD_PROJECT: JSON.stringify({ ...testCloudProject, ...changed }),
})

it('takes what is set and keeps the rest of a group', () => {
  const { origin, links, stunServers, mapStart, routingApiUrl, voiceRelay } = readBuildSettings({
    VITE_ORIGIN: ' https://help.example/ ',
    VITE_LINKS: '{"max":"","telegram":"https://t.example/</script>"}',
    VITE_MAP_START: '54.71, 20.51',
    VITE_STUN_SERVERS: 'stun:a.example, stun:b.example',
    VITE_ROUTING_API_URL: '/planner/routes/',
    VITE_VOICE_RELAY: 'wss://voice.example/v1/realtime',
  })
  // Origins lose their path and final slash, so the relay's "/v1/realtime" is gone. A link keeps
  // its path, but the URL parser escapes the angle brackets in it. The empty `max` stays empty
  // instead of falling back to its default.
  expect([origin, routingApiUrl, voiceRelay, links.max, links.telegram, stunServers]).toEqual([
    'https://help.example',
    '/planner/routes',
    'wss://voice.example',
    '',
    'https://t.example/%3C/script%3E',
    ['stun:a.example', 'stun:b.example'],
  ])
  expect(mapStart).toEqual({ lat: 54.71, lon: 20.51 })
  // Not named in VITE_LINKS, so its default remains.
  expect(links.googlePlay).toContain('https://')
  expect(readBuildSettings({}).voiceRelay).toBe('')
})

it('has push messages come to browsers through a cloud project', () => {
  const { vapidKey, cloudProject } = readBuildSettings({ VITE_VAPID_KEY: testVapidKey, ...cloud({}) })
  expect([vapidKey, cloudProject]).toEqual([testVapidKey, testCloudProject])
})

// The API address loses its final slash before its ending is checked, while the socket address is
// only matched and stays as written. A blank header name means none, since the default applies
// only when the variable is unset; a blank Telegram host does fall back. The key "local" holds
// without a cloud project, but a real public key alone is emptied.
it.each([
  ['apiUrl', 'VITE_API_URL', 'http://localhost:4600/api/v1/', 'http://localhost:4600/api/v1'],
  ['apiUrl', 'VITE_API_URL', '/behind/api/v1', '/behind/api/v1'],
  ['socketUrl', 'VITE_SOCKET_URL', 'HTTPS://live.example/', 'HTTPS://live.example/'],
  ['socketUrl', 'VITE_SOCKET_URL', 'live.example:81', 'live.example:81'],
  ['foregroundHeader', 'VITE_FOREGROUND_HEADER', ' ', ''],
  ['mapAssetOrigin', 'VITE_MAP_ASSET_ORIGIN', 'https://maps.example/', 'https://maps.example'],
  ['telegramHost', 'VITE_TELEGRAM_HOST', '', 't.me'],
  ['analyticsScript', 'VITE_ANALYTICS_SCRIPT', '/tag.js', '/tag.js'],
  ['vapidKey', 'VITE_VAPID_KEY', 'local', 'local'],
  ['vapidKey', 'VITE_VAPID_KEY', testVapidKey, ''],
] as const)('reads %s from %s="%s"', (setting, name, given, read) =>
  expect(readBuildSettings({ [name]: given })[setting]).toBe(read),
)

// `toThrow` looks for a part of the message, so each row gives just the piece that matters. Some
// values look right at first: "localhost:4600" parses as an address with the scheme "localhost:",
// the 87 letters have the right length but don't begin with B, and -254.71 has the form of a
// number but lies outside the range of longitudes. In a list each entry is checked by itself, so
// "/place" passes and its neighbour is named. An unknown key such as `appID` is refused even when
// its text is empty.
it.each([
  [{ VITE_ORIGIN: 'help.example' }, 'VITE_ORIGIN must be an address that begins with https://'],
  [{ VITE_ORIGIN: 'localhost:4600' }, 'VITE_ORIGIN must be an address'],
  [{ VITE_ROUTING_API_URL: 'planner.example' }, 'VITE_ROUTING_API_URL must be an address'],
  [{ VITE_VOICE_RELAY: 'https://a.example' }, 'VITE_VOICE_RELAY must be an address that begins with wss://'],
  [{ VITE_API_URL: 'api.example/api/v1' }, 'VITE_API_URL must be an address that begins with https://'],
  [{ VITE_API_URL: 'https://api.example/' }, 'VITE_API_URL must be an address that ends with /api/v1'],
  [{ VITE_SOCKET_URL: 'htps://live.example' }, 'VITE_SOCKET_URL must be'],
  [{ VITE_SOCKET_URL: '/socket.io' }, 'VITE_SOCKET_URL must be'],
  [{ VITE_FOREGROUND_HEADER: 'X-Seen: yes' }, 'VITE_FOREGROUND_HEADER must be the name of a header'],
  [{ VITE_MAP_ASSET_ORIGIN: 'maps.example' }, 'VITE_MAP_ASSET_ORIGIN must be an address'],
  [{ VITE_IP_LOCATION_URLS: '/place ip.example/json' }, 'begins with https://, not "ip.example/json"'],
  [{ VITE_STUN_SERVERS: 'stun:a.example b.example:3478' }, 'VITE_STUN_SERVERS must be addresses like stun:'],
  [{ VITE_STUN_SERVERS: 'turn:a.example' }, 'not "turn:a.example"'],
  [{ VITE_STUN_SERVERS: 'stun://a.example' }, 'not "stun://a.example"'],
  [{ VITE_TELEGRAM_HOST: 'https://t.me' }, 'VITE_TELEGRAM_HOST must be a host like t.me'],
  [{ VITE_ANALYTICS_COUNTER: 'No. 42' }, 'VITE_ANALYTICS_COUNTER must be a number'],
  [{ VITE_ANALYTICS_SCRIPT: 'counter.example/tag.js' }, 'VITE_ANALYTICS_SCRIPT must be an address'],
  [{ VITE_VAPID_KEY: 'a'.repeat(87) }, 'VITE_VAPID_KEY must be a public key'],
  [cloud({ apiKey: undefined }), 'apiKey in VITE_CLOUD_PROJECT must be as the console of the cloud shows it'],
  [cloud({ appId: '1:123456789012:android:0f' }), 'not "1:123456789012:android:0f"'],
  [cloud({ appID: '' }), 'VITE_CLOUD_PROJECT must be JSON with texts for any of: apiKey, projectId'],
  [{ VITE_MAP_START: '54.71;20.51' }, 'VITE_MAP_START must be a latitude and a longitude'],
  [{ VITE_MAP_START: '20.51,-254.71' }, 'VITE_MAP_START must be a latitude and a longitude'],
  [{ VITE_LINKS: '{"vk":"javascript:alert(1)"}' }, 'vk in VITE_LINKS must be an address'],
  [{ VITE_LINKS: 'https://t.example' }, 'VITE_LINKS must be JSON'],
  [{ VITE_LINKS: '{"telegramm":"https://t.example"}' }, 'for any of: googlePlay, android'],
  [{ VITE_LINKS: '{"vk":12}' }, 'VITE_LINKS must be JSON with texts'],
])('refuses %o', (env, sentence) => expect(() => readBuildSettings(env)).toThrow(sentence))

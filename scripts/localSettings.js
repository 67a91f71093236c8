import { existsSync } from 'node:fs'

/* What holds when the application runs on this machine. */

// The build reads this file by itself, and the local service needs the same settings.
if (existsSync('.env.local')) process.loadEnvFile('.env.local')

// Maps, their traffic and the sign-in at the channels work without the internet: where no host is set, they come from the
// service itself.
const ownHosts = [
  'streetTiles',
  'satelliteTiles',
  'yandexTrafficTiles',
  'hereTrafficTiles',
  'hereTraffic',
  'hereRouting',
  'instagram',
  'vkSignIn',
]
process.env.VITE_HOSTS ??= JSON.stringify(Object.fromEntries(ownHosts.map(host => [host, ''])))
process.env.VITE_MAP_START ??= '54.71,20.51'

// No bot waits behind the links of the local service, and in the real messenger somebody else's might.
process.env.VITE_TELEGRAM_HOST ??= 'telegram.invalid'

// The local service sends no push messages, but a browser can register for them.
process.env.VITE_VAPID_KEY ??= 'local'

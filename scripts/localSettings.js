import { existsSync } from 'node:fs'

/* What holds when the application runs on this machine. */

// The build reads this file by itself, and the local service needs the same settings.
if (existsSync('.env.local')) process.loadEnvFile('.env.local')

// Maps work without the internet: without a tile server they get their tiles from the service itself.
process.env.VITE_HOSTS ??= '{"streetTiles":""}'

import { spawn } from 'node:child_process'
import './localSettings.js'
import { takePort } from './ports.js'
import { build, install } from './setUp.js'

const port = await takePort(Number(process.env.PORT || 4600))
// Links that people copy here open here.
process.env.VITE_ORIGIN ??= `http://localhost:${port}`
await install()
if (process.argv.includes('--dev')) await startWithReload()
else await startBuilt()

console.log(`
Kivrel: http://localhost:${port}   (Ctrl+C ends it)

Sign in with the password Kivrel2026 as
  Анна Соколова     anna@kivrel.example
  Игорь Мельников   igor@kivrel.example
`)

/** The local service shows the built application. */
async function startBuilt() {
  await build()
  process.env.KIVREL_DEMO = '1'
  console.log('Your position is made up: for this demonstration you are in Kaliningrad.')
  const { register } = await import('tsx/esm/api')
  register()
  await import('../local-service/main')
}

/** Vite shows the page as its sources are now, and the local service restarts when it changes. */
async function startWithReload() {
  const servicePort = await takePort(0)
  const tsx = 'node_modules/tsx/dist/cli.mjs'
  const service = spawn(process.execPath, [tsx, 'watch', '--clear-screen=false', 'local-service/main.ts'], {
    stdio: 'inherit',
    env: { ...process.env, PORT: String(servicePort) },
  })
  process.on('SIGTERM', () => process.exit())
  process.on('exit', () => service.kill())
  const { startPageServer } = await import('./pageServer.js')
  await startPageServer({ port, service: `http://localhost:${servicePort}` })
}

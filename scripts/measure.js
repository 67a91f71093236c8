import { resolve } from 'node:path'
import { browserOptions, installBrowser } from './browser.js'
import { build, install } from './setUp.js'
import { timeUntilUsable, weigh } from './slowPhone.js'

await install()
await installBrowser()
const { chromium } = await import('@playwright/test')
const { register } = await import('tsx/esm/api')
const { build: buildPage } = await import('vite')

/** Whatever else the machine does only makes visits slower: the quickest counts, and who seems slow gets more. */
const visits = { least: 2, most: 8 }

await build()
const yardstick = resolve('.cache/yardstick')
await buildPage({
  root: 'scripts/yardstick',
  configFile: resolve('vite.config.ts'),
  logLevel: 'error',
  build: { outDir: yardstick, emptyOutDir: true },
})

register()
const { startService } = await import('../local-service/startService')
const { startTestService } = await import('../tests/browser/service')
const service = await startTestService('application')
const barePage = await startService({ port: 0, clientDir: yardstick })
const browser = await chromium.launch(browserOptions())

await service.reset('longChat', 10_000)
const { user, accessToken, refreshToken } = await service.session('anna')
const stored = { user: JSON.stringify(user), token: accessToken, refreshToken }
const { messages } = await service.state()
const longChat = messages.find(({ content }) => content?.startsWith('1. '))?.chat_id

/**
 * kB that a screen may bring, and how many times as long as a bare page it may take: at least a third more than on a quiet
 * machine, where the slowest runs gave 1.5, 4.5, 6 and 7.
 */
const screens = [
  {
    name: 'landing page',
    address: `${service.origin}/`,
    content: ['h1'],
    limits: { scripts: 180, rest: 30, slowdown: 2 },
  },
  {
    name: 'dashboard',
    address: `${service.origin}/dashboard`,
    stored,
    content: ['.home h1', '.bottom-nav'],
    limits: { scripts: 285, rest: 125, slowdown: 6.5 },
  },
  {
    name: 'map',
    address: `${service.origin}/map`,
    stored,
    content: ['.leaflet-tile-loaded', '.bottom-nav'],
    limits: { scripts: 460, rest: 500, slowdown: 8.5 },
  },
  {
    name: 'long chat',
    address: `${service.origin}/direct-chat/${longChat}`,
    stored,
    content: ['[role=log] .message', 'textarea'],
    limits: { scripts: 385, rest: 470, slowdown: 10 },
  },
]

const measured = await Promise.all(
  screens.map(async screen => ({ ...screen, ...(await weigh(browser, screen)), time: Infinity })),
)
const bare = { address: barePage.origin, content: ['button'], time: Infinity }

/** @param {typeof measured[number]} screen */
const slowdown = ({ time }) => time / bare.time
for (let visit = 1; visit <= visits.most; visit++) {
  const doubtful = measured.filter(screen => slowdown(screen) > screen.limits.slowdown)
  const opened = visit <= visits.least ? measured : doubtful
  if (!opened.length) break
  for (const screen of [bare, ...opened]) {
    screen.time = Math.min(screen.time, await timeUntilUsable(browser, screen))
  }
}
await browser.close()
await Promise.all([service.close(), barePage.close()])

const seconds = (/** @type {number} */ ms) => `${(ms / 1000).toFixed(2)} s`
console.log(`
What a first visit brings, as it travels, and when a slow phone can use it; a bare page takes ${seconds(bare.time)}:
`)
for (const screen of measured) {
  const { name, scripts, rest, time, limits } = screen
  const holds = scripts <= limits.scripts && rest <= limits.rest && slowdown(screen) <= limits.slowdown
  if (!holds) process.exitCode = 1
  const figures = [
    `scripts ${scripts.toFixed()} of ${limits.scripts} kB`,
    `all else ${rest.toFixed()} of ${limits.rest} kB`,
    `usable after ${seconds(time)}, ${slowdown(screen).toFixed(2)} of ${limits.slowdown} bare pages`,
  ]
  console.log(`${holds ? '✓' : '✗'} ${name.padEnd(15)}${figures.map(figure => figure.padEnd(27)).join('')}`)
}

import { resolve } from 'node:path'
import { browserSwitches, findBrowser, installBrowser } from './browser.js'
import { timeUntilUsable, weigh } from './firstScreen.js'
import { build, install } from './setUp.js'

await installBrowser()
await install()
const { chromium } = await import('@playwright/test')
const { register } = await import('tsx/esm/api')
const { build: buildPage } = await import('vite')

const limits = { script: 180, slowdown: 1.5 }
const runs = 7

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
const application = await startService({ port: 0, clientDir: 'dist' })
const barePage = await startService({ port: 0, clientDir: yardstick })
const browser = await chromium.launch({ executablePath: findBrowser(), args: browserSwitches })

const { script, styles, rest } = await weigh(browser, application.origin, 'h1')
const times = []
const bareTimes = []
for (let run = 0; run < runs; run++) {
  times.push(await timeUntilUsable(browser, application.origin, 'h1'))
  bareTimes.push(await timeUntilUsable(browser, barePage.origin, 'button'))
}
await browser.close()
await Promise.all([application.close(), barePage.close()])

/** @param {number[]} values */
const median = values => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN
const slowdown = median(times) / median(bareTimes)

/** @param {number} bytes */
const kB = bytes => `${(bytes / 1000).toFixed(1).padStart(6)} kB`
/** @param {number[]} values */
const seconds = values => `${(median(values) / 1000).toFixed(2)} s`
/** @param {boolean} holds */
const verdict = holds => (holds ? '✓ holds' : '✗ BROKEN')

const light = script <= limits.script * 1000
const quick = slowdown <= limits.slowdown
console.log(`
The first screen loads, compressed:
  script ${kB(script)}   limit ${limits.script} kB: ${verdict(light)}
  styles ${kB(styles)}
  rest   ${kB(rest)}

A slow phone can use it after (median of ${runs} visits):
  Kivrel      ${seconds(times)}
  a bare page ${seconds(bareTimes)}
  ratio       ${slowdown.toFixed(2)}   limit ${limits.slowdown}: ${verdict(quick)}
`)
process.exitCode = light && quick ? 0 : 1

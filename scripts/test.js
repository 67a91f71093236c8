import { existsSync, readFileSync, rmSync } from 'node:fs'
import { installBrowser } from './browser.js'
import { run } from './run.js'
import { install } from './setUp.js'

/** @typedef {{ passed: number, failed: number, skipped: number }} Tests */

/**
 * Runs a script of package.json; what it says is shown only if it fails.
 * @param {string} name
 * @param {(report: any) => Tests} [count] reads the report that a test runner leaves
 */
async function step(name, count) {
  const { ok, output, seconds } = await run(`npm run ${name}`)
  if (!ok) console.log(`\n──── ${name} ────\n${output}`)
  console.log(`${ok ? '✓' : '✗'} ${name.padEnd(10)}${seconds.toFixed(0).padStart(4)} s`)

  const report = `.cache/reports/${name}.json`
  const tests = count && existsSync(report) && count(JSON.parse(readFileSync(report, 'utf8')))
  const { passed, failed, skipped } = tests || { passed: 0, failed: 0, skipped: 0 }
  // A step can fail without a failed test, by a type error or a test file that does not load.
  return { name, ok, passed, failed: ok ? failed : failed || 1, skipped }
}

await installBrowser()
await install()
rmSync('.cache/reports', { recursive: true, force: true })

console.log('Checking types, style, units and build, then the journeys in a browser…')
const steps = await Promise.all([
  step('types'),
  step('lint'),
  step('build'),
  step('unit', report => ({
    passed: report.numPassedTests,
    failed: report.numFailedTests,
    skipped: report.numPendingTests + report.numTodoTests,
  })),
])
// The journeys wait for time to pass in places, so they get the machine to themselves. They take the build above.
process.env.CLIENT_DIR = 'dist'
steps.push(
  await step('journeys', ({ stats }) => ({
    passed: stats.expected,
    failed: stats.unexpected + stats.flaky,
    skipped: stats.skipped,
  })),
)

const broken = steps.filter(({ ok }) => !ok).map(({ name }) => name)
if (broken.length) console.log(`\nFailed: ${broken.join(', ')}`)
/** @param {keyof Tests} result */
const sum = result => steps.reduce((total, tests) => total + tests[result], 0)
const skipped = sum('skipped') ? `, ${sum('skipped')} skipped` : ''
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed${skipped}`)
process.exitCode = sum('failed') ? 1 : 0

import { existsSync, readFileSync, rmSync } from 'node:fs'
import { installBrowser } from './browser.js'
import { readJourneys, readUnits } from './reports.js'
import { run } from './run.js'
import { install } from './setUp.js'

/**
 * Runs a script of package.json; what it says is shown only if it fails.
 * @param {string} name
 * @param {(report: any) => import('./reports.js').Result} [read] reads the report that a test runner leaves
 * @param {string} [options]
 */
async function step(name, read, options = '') {
  const report = `.cache/reports/${name}.json`
  rmSync(report, { force: true })
  const { ok, output, seconds } = await run(`npm run ${name} -- ${options}`)
  if (!ok) console.log(`\n──── ${name} ────\n${output}`)
  console.log(`${ok ? '✓' : '✗'} ${name.padEnd(10)}${seconds.toFixed(0).padStart(4)} s  ${options}`.trimEnd())

  const result =
    read && existsSync(report)
      ? read(JSON.parse(readFileSync(report, 'utf8')))
      : { passed: 0, skipped: 0, failures: [] }
  // A step can fail without a failed test, by a type error for example.
  if (!ok && !result.failures.length) result.failures.push(name)
  return result
}

await install()
await installBrowser()

console.log('Checking types, style, units and build, then the journeys in a browser…')
// Types and style take one core each, and longer than the units: the journeys don't wait for them.
const code = Promise.all([step('types'), step('lint')])
const results = await Promise.all([step('build'), step('unit', readUnits)])
// The journeys take the build above, and the second run the parts that the first has built. Those that measure time
// come last, one by one, with the machine to themselves.
process.env.CLIENT_DIR = 'dist'
results.push(await step('journeys', readJourneys, '--grep-invert @timed'), ...(await code))
process.env.PARTS_DIR = '.cache/parts'
results.push(await step('journeys', readJourneys, '--grep @timed --workers 1 --output .cache/timed'))

/**
 * @param {string} title
 * @param {string[]} names
 */
function tell(title, names) {
  if (names.length) console.log(`\n${title}:\n${names.map(name => `  ${name}`).join('\n')}`)
}
const failures = results.flatMap(({ failures }) => failures)
tell(
  'Passed only when repeated',
  results.flatMap(({ unsteady = [] }) => unsteady),
)
tell('Failed', failures)
/** @param {'passed' | 'skipped'} count */
const sum = count => results.reduce((total, result) => total + result[count], 0)
const skipped = sum('skipped') ? `, ${sum('skipped')} skipped` : ''
console.log(`\n${sum('passed')} passed, ${failures.length} failed${skipped}`)
process.exitCode = failures.length ? 1 : 0

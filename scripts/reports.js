import { relative } from 'node:path'

/** @typedef {{ passed: number, skipped: number, failures: string[], unsteady?: string[] }} Result */

/**
 * What vitest reports.
 * @param {import('vitest/node').JsonTestResults} report
 * @returns {Result}
 */
export function readUnits({ numPassedTests, numPendingTests, numTodoTests, testResults }) {
  const failures = testResults.flatMap(({ name, status, assertionResults }) => {
    const file = relative('.', name)
    const failed = assertionResults.filter(test => test.status === 'failed')
    // A file that doesn't load has no tests.
    if (!failed.length) return status === 'failed' ? [file] : []
    return failed.map(({ fullName }) => `${file}  ${fullName}`)
  })
  return { passed: numPassedTests, skipped: numPendingTests + numTodoTests, failures }
}

/**
 * What Playwright reports.
 * @param {import('@playwright/test/reporter').JSONReport} report
 * @returns {Result}
 */
export function readJourneys({ stats, suites }) {
  return {
    passed: stats.expected + stats.flaky,
    skipped: stats.skipped,
    failures: namesOf('unexpected', suites),
    unsteady: namesOf('flaky', suites),
  }
}

/**
 * @param {'unexpected' | 'flaky'} result
 * @param {import('@playwright/test/reporter').JSONReportSuite[]} suites
 * @returns {string[]}
 */
function namesOf(result, suites) {
  return suites.flatMap(({ specs, suites: inner = [] }) => [
    ...specs.flatMap(({ file, line, title, tests }) =>
      tests
        .filter(({ status }) => status === result)
        .map(({ projectName }) => `tests/browser/${file}:${line}  ${title} (${projectName})`),
    ),
    ...namesOf(result, inner),
  ])
}

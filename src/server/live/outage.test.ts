import { expect, it, vi } from 'vitest'
import { createOutageTracker } from './outage'

it.each([
  ['after two minutes', [0, 60, 119, 120, 400], [120]],
  ['not while the phone sleeps between the attempts', [0, 91, 182, 273], []],
  ['after two minutes awake', [0, 91, 151, 211, 271], [211]],
])('reports an outage once: %s', (_, failures, reports) => {
  vi.useFakeTimers({ now: 0 })
  const outage = createOutageTracker()
  const reported = failures.filter(seconds => {
    vi.setSystemTime(seconds * 1000)
    return outage.onFailure().shouldReport
  })
  vi.useRealTimers()
  expect(reported).toEqual(reports)
})

import { expect, it } from 'vitest'
import {
  acceptMonotonicTimestamp,
  createPresentationOrderGate,
  getPresentationContext,
  isInPresentationContext,
  readLocationTimestamp,
  runInPresentationContext,
} from './locationOrdering'

it.each([
  [{ timestamp: 1_700_000_000_000 }, 1_700_000_000_000],
  [{ timestamp: 1_700_000_000 }, 1_700_000_000_000],
  [{ timestamp: '2023-11-14T22:13:20Z' }, 1_700_000_000_000],
  [{ timestamp: 0, at: 1_700_000_000_000 }, 1_700_000_000_000],
  [{ timestamp: 'soon', at: true }, null],
  [null, null],
])('reads the time of %j', (record, time) => {
  expect(readLocationTimestamp(record, ['timestamp', 'at'])).toBe(time)
})

it.each([
  ['timestamp-missing', null, 5, true, 5],
  ['monotonic', 5, null, true, 5],
  ['monotonic', 5, 5, true, 5],
  ['stale', 4, 5, false, 5],
  ['local-clock-rollback', 4, 130_001, true, 4],
  ['stale', 4, 130_000, false, 130_000],
])('%s: a position of %j after one of %j', (reason, candidate, last, accepted, next) => {
  const order = { candidateTimestamp: candidate, lastAcceptedTimestamp: last, nowMs: 100_000 }
  expect(acceptMonotonicTimestamp({ ...order, allowLocalClockRollback: true })).toEqual({
    accepted,
    nextTimestamp: next,
    reason,
  })
  if (reason === 'local-clock-rollback') expect(acceptMonotonicTimestamp(order).accepted).toBe(false)
})

it('lets nothing pass that comes too late', () => {
  const gate = createPresentationOrderGate()
  const pass = (generation?: unknown, sequence?: unknown) =>
    gate.shouldDeliver({ presentationGeneration: generation, presentationSequence: sequence })

  expect([pass(), pass(1), pass(1, 0), pass(1, 1.5), pass()]).toEqual([true, false, false, false, true])
  expect([pass(1, 2), pass(1, 2), pass(1, 1), pass(), pass(2, 1), pass(1, 3)]).toEqual([
    true,
    true,
    false,
    false,
    true,
    false,
  ])
  expect(gate.current).toEqual({ generation: 2, sequence: 1 })
})

it('tells the order of an event only while it is being told', () => {
  const seen: unknown[] = []
  const look = () => seen.push([isInPresentationContext(), getPresentationContext()])
  runInPresentationContext({ presentationGeneration: 1, presentationSequence: 2 }, look)
  runInPresentationContext({}, look)
  look()
  expect(seen).toEqual([
    [true, { generation: 1, sequence: 2 }],
    [true, undefined],
    [false, undefined],
  ])
})

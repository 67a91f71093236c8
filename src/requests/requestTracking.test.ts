import { expect, it } from 'vitest'
import { applyTerminalRequestStatus, classifyRouteMutationTracking } from './requestTracking'

const refusal = (status: unknown) => ({ dispatched: true, error: { response: { status } } })

it.each([
  [{ dispatched: false }, 'rollback', 'not-dispatched'],
  [{ dispatched: true, responseResolved: true }, 'retain', 'resolved-response'],
  [refusal(409), 'rollback', 'authoritative-non-commit'],
  [refusal(429), 'retain', 'ambiguous-post-dispatch'],
  [refusal(500), 'retain', 'ambiguous-post-dispatch'],
  [refusal('oops'), 'retain', 'ambiguous-post-dispatch'],
  [{ dispatched: true, error: new Error('lost') }, 'retain', 'ambiguous-post-dispatch'],
])('after %j: %s, %s', (outcome, action, reason) =>
  expect(classifyRouteMutationTracking(outcome)).toMatchObject({
    action,
    reason,
    retainTracking: action === 'retain',
  }),
)

it('ends a request once, and only the one that is meant', () => {
  const request = { id: 'a', status: 'in_progress', en_route: true }
  const end = { helpRequestId: 'a', reason: 'Завелась' }
  expect(applyTerminalRequestStatus(request, end, 'cancelled')).toMatchObject({
    status: 'cancelled',
    en_route: false,
    cancellation_reason: 'Завелась',
  })
  expect(applyTerminalRequestStatus(request, end, 'accepted')).toBe(request)
  expect(applyTerminalRequestStatus(request, { helpRequestId: 'b' }, 'completed')).toBe(request)
  const over = { ...request, status: 'completed' }
  expect(applyTerminalRequestStatus(over, end, 'cancelled')).toBe(over)
})

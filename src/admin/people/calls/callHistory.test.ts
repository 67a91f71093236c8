import { expect, it } from 'vitest'
import { parseAdminCallHistory } from './callHistory'

const call = { id: 'c1', started_at: '2026-12-24T10:00:00Z' }
const page = (calls: object[], more = {}) => ({ calls, total: calls.length, limit: 50, offset: 0, ...more })
const read = (fields: object) => parseAdminCallHistory(page([{ ...call, ...fields }]), 1).rows[0]

it('takes an old record that lacks most of what is told today', () => {
  const { id, created_at } = { id: 'old', created_at: '2025-01-01T00:00:00Z' }
  const { rows } = parseAdminCallHistory(page([{ id, created_at, caller_id: 'u1', callee: null }]), 1)
  expect(rows).toMatchObject([
    {
      call_type: 'unknown',
      started_at: created_at,
      caller: { id: 'u1', name: null },
      callee: { id: null, name: null },
      outcome: 'in-progress',
      seconds: null,
      quality: null,
    },
  ])
})

it.each([
  [{ roundTripTime: 0.0484 }, { rttMs: 48, packetLossPercent: null }],
  [{ audioPacketsLost: 2, videoPacketsLost: 3, audioPacketsReceived: 995 }, { packetLossPercent: 0.5 }],
  [
    { audioPacketsLost: 0, audioPacketsReceived: 0, samples: 1 },
    { packetLossPercent: null, samples: 1 },
  ],
  [{}, null],
])('reads the measurements %j', (quality_stats, quality) => {
  const told = read({ quality_stats, media_evidence: { reporter_count: 0, confirmed_reporter_count: 0 } })
  if (quality) expect(told!.quality).toMatchObject(quality)
  else expect(told!.quality).toBeNull()
})

it('lets a page pass that has gone meanwhile, so that the last one can be loaded', () =>
  expect(parseAdminCallHistory(page([], { total: 60, offset: 100 }), 3)).toMatchObject({
    pages: 2,
    rows: [],
  }))

it.each([
  ['another page', page([call], { total: 90, offset: 50 })],
  ['a page of another size', page([call], { limit: 20 })],
  ['a call twice', page([call, call])],
  ['more calls than there are', page([call], { total: 0 })],
  ['a call without a time', page([{ id: 'c1' }])],
  ['an unknown outcome', page([{ ...call, outcome_status: 'missed' }])],
  ['a length in words', page([{ ...call, duration_seconds: '10' }])],
  [
    'more who heard something than have measured',
    page([{ ...call, media_evidence: { reporter_count: 1, confirmed_reporter_count: 2 } }]),
  ],
])('refuses %s', (_, reply) => expect(() => parseAdminCallHistory(reply, 1)).toThrow())

/*
 * Checks the operators' call history from two sides: paging through a crowd of calls, and what
 * browsers report about call quality. The panel's parser reads the answers, so whatever the stats
 * route accepts must also be something the history can show.
 */
import { expect, it } from 'vitest'
import { parseAdminCallHistory } from '../../../src/admin/people/calls/callHistory'
import { plantCrowd } from '../../testControls/crowd'
import { serviceForTest } from '../../testing'

it('operators page through the calls of everybody, the newest first', async () => {
  const { administrate, state } = await serviceForTest()
  plantCrowd(state, 10)
  const ask = await administrate('kirill')
  const pageAt = async (offset: number) =>
    (await ask('GET', `/admin/calls/history?limit=50&offset=${offset}`)).body

  // With 50 rows a page, offset 0 is page 1 and offset 100 is page 3.
  const pages = [parseAdminCallHistory(await pageAt(0), 1), parseAdminCallHistory(await pageAt(100), 3)]
  const starts = pages.flatMap(({ rows }) => rows.map(({ started_at }) => started_at))
  // ISO times sort as text, so sorting and reversing a copy gives the expected order, newest
  // first.
  expect(starts).toEqual([...starts].sort().reverse())
  expect(pages[1]).toMatchObject({ total: state.calls.size, pages: 3 })
  expect(pages[1]!.rows).toHaveLength(state.calls.size - 100)
  // An offset beyond the last call gives an empty page with the true total, not an error.
  expect(await pageAt(150)).toMatchObject({ calls: [], total: state.calls.size })
})

it('no browser can hide calls from operators, whatever it says of them', async () => {
  const { join, administrate, state } = await serviceForTest()
  const anna = await join('anna')
  const [call] = state.calls.values()
  const report = (sent: object) => anna.call('POST', `/calls/${call!.id}/stats`, sent)
  // Each value is extreme but still accepted. The loop below spoils one field at a time, so a 400
  // can only come from that field: a roundTripTime of 3600 passes and 3601 doesn't.
  const most = { audioPacketsLost: 1e12, videoPacketsReceived: 1e12, roundTripTime: 3600, samples: 1e6 }
  const mediaConnectedAt = new Date().toISOString()
  const said = { qualityStats: most, mediaConnectedAt, mediaDurationSeconds: 24 * 60 * 60 }
  for (const absurd of [
    { mediaDurationSeconds: -1 },
    { mediaDurationSeconds: 1e9 },
    { mediaConnectedAt: 'вчера' },
    { qualityStats: { ...most, roundTripTime: 3601 } },
    { qualityStats: { ...most, audioPacketsLost: 0.5 } },
    { qualityStats: { ...most, samples: -1 } },
  ]) {
    expect((await report({ ...said, ...absurd })).status, JSON.stringify(absurd)).toBe(400)
  }

  expect((await report(said)).status).toBe(200)
  // Somebody has forgotten to hang up.
  Object.assign(call!, { accepted_at: '2026-01-01T00:00:00Z', ended_at: '2026-01-03T00:00:00Z' })
  // The call now spans two days, from the 1st to the 3rd of January.
  const { body } = await (await administrate('kirill'))('GET', '/admin/calls/history')
  const row = parseAdminCallHistory(body, 1).rows.find(({ id }) => id === call!.id)
  // The 48 hours are cut to 24, and 3600 seconds of round trip become 3,600,000 milliseconds.
  expect(row).toMatchObject({ seconds: 24 * 60 * 60, quality: { rttMs: 3_600_000, samples: 1e6 } })
})

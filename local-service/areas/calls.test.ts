import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

async function peopleForTest() {
  const { join, state } = await serviceForTest()
  const [anna, igor, olga] = [await join('anna'), await join('igor'), await join('olga')]
  for (const person of [anna, igor, olga]) await person.heard()
  const dial = (from: typeof anna, to: typeof anna, more: object = {}) =>
    from.call('POST', '/calls/initiate', { targetUserId: to.id, callType: 'audio', ...more })
  return { anna, igor, olga, state, dial }
}

const offer = { type: 'offer', sdp: 'v=0 offer' }
const answer = { type: 'answer', sdp: 'v=0 answer' }
const way = (candidate: string) => ({
  candidate,
  sdpMid: '0',
  sdpMLineIndex: 0,
  usernameFragment: null,
})

it('rings, hands over what waited for the acceptance, and carries word until one hangs up', async () => {
  const { anna, igor, olga, dial } = await peopleForTest()
  const { callId, callee, iceServers } = (await dial(anna, igor)).body
  expect([callee.id, iceServers]).toEqual([igor.id, [{ urls: 'stun:localhost:3478' }]])
  const caller = expect.objectContaining({ id: anna.id, full_name: 'Анна Соколова' })
  expect(await igor.heard()).toEqual([['call:incoming', { callId, caller, callType: 'audio' }]])

  const call = `/calls/${callId}`
  await anna.call('POST', `${call}/sdp`, { sdp: { ...offer, sdp: 'older' }, type: 'offer' })
  await anna.call('POST', `${call}/sdp`, { sdp: offer, type: 'offer' })
  for (const name of ['a', 'b']) await anna.call('POST', `${call}/ice-candidate`, { candidate: way(name) })
  expect(await igor.heard()).toEqual([])
  const { calls, serverTime } = (await igor.call('GET', '/calls/active')).body
  expect(calls).toMatchObject([
    { callId, isIncoming: true, status: 'ringing', caller: anna.id, type: 'audio' },
  ])
  expect(calls[0].expiresAt - serverTime).toBeGreaterThan(40_000)

  expect((await anna.call('POST', `${call}/accept`)).status).toBe(403)
  expect((await olga.call('POST', `${call}/end`, { reason: 'ended' })).status).toBe(403)
  const accepted = await igor.call('POST', `${call}/accept`)
  expect(accepted.body).toEqual({
    success: true,
    caller,
    iceServers,
    offer,
    iceCandidates: [way('a'), way('b')],
  })
  expect((await igor.call('POST', `${call}/accept`)).body.code).toBe('ALREADY_DONE')
  expect([await igor.heard(), await anna.heard()]).toEqual(Array(2).fill([['call:accepted', { callId }]]))

  await igor.call('POST', `${call}/sdp`, { sdp: answer, type: 'answer' })
  await igor.call('POST', `${call}/ice-candidate`, { candidate: way('c') })
  expect(await anna.heard()).toEqual([
    ['call:answer', { callId, sdp: answer }],
    ['call:ice-candidate', { callId, candidate: way('c') }],
  ])

  const ends = [anna, igor].map(person => person.call('POST', `${call}/end`, { reason: 'ended' }))
  expect((await Promise.all(ends)).map(({ body }) => body)).toEqual(Array(2).fill({ success: true }))
  expect([await igor.heard(), await anna.heard()]).toEqual(Array(2).fill([['call:ended', { callId }]]))
  expect((await igor.call('POST', `${call}/accept`)).body.code).toBe('WRONG_STATE')
  expect((await anna.call('POST', `${call}/sdp`, { sdp: offer, type: 'offer' })).body.code).toBe(
    'WRONG_STATE',
  )
  expect((await anna.call('GET', '/calls/active')).body.calls).toEqual([])
})

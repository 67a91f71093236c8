import { expect, it, onTestFinished, vi } from 'vitest'
import { serviceForTest } from '../testing'

async function peopleForTest() {
  const { join, state, call, signIn } = await serviceForTest()
  const [anna, igor, olga] = [await join('anna'), await join('igor'), await join('olga')]
  for (const person of [anna, igor, olga]) await person.heard()
  const dial = (from: typeof anna, to: typeof anna, more: object = {}) =>
    from.call('POST', '/calls/initiate', { targetUserId: to.id, callType: 'audio', ...more })
  return { anna, igor, olga, state, dial, call, signIn }
}
type People = Awaited<ReturnType<typeof peopleForTest>>

/** From now on time passes only when a test says so. After 45 s at once connections count as lost. */
function holdTime() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  onTestFinished(() => void vi.useRealTimers())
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

it('refuses whom one cannot call, and the second of two who call each other', async () => {
  const { anna, igor, olga, state, dial } = await peopleForTest()
  expect((await dial(anna, anna)).status).toBe(400)

  const [request] = (await anna.call('GET', '/help-requests/my')).body.data
  await igor.call('POST', `/friends/${anna.id}/block`)
  const refused = { code: 'CALLS_NOT_ACCEPTED', message: 'Игорь Мельников не принимает звонки' }
  expect((await dial(anna, igor)).body).toMatchObject(refused)
  const about = { helpRequestId: request.id }
  expect((await dial(anna, igor, about)).body).toMatchObject(refused)
  // They still have to find each other at the roadside.
  state.requests.get(request.id)!.status = 'accepted'
  expect((await dial(anna, igor, about)).status).toBe(200)
  expect((await dial(igor, anna, about)).body).toMatchObject({
    code: 'CALL_BUSY',
    message: 'Анна Соколова уже звонит вам',
  })

  Object.assign(state.users.get(olga.id)!, { allow_calls: false })
  expect((await dial(anna, olga)).body.code).toBe('CALLS_NOT_ACCEPTED')
})

it('rings once and accepts once when a lost reply makes somebody ask again', async () => {
  const { anna, igor, call, signIn } = await peopleForTest()
  const headers = { 'Idempotency-Key': 'one' }
  async function twice(key: 'anna' | 'igor', path: string, body?: object) {
    const options = { token: await signIn(key), headers, body }
    const replies = await Promise.all([call('POST', path, options), call('POST', path, options)])
    expect(replies[1]).toEqual(replies[0])
    return replies[0].body
  }
  const { callId } = await twice('anna', '/calls/initiate', { targetUserId: igor.id, callType: 'video' })
  await anna.call('POST', `/calls/${callId}/sdp`, { sdp: offer, type: 'offer' })
  expect(await twice('igor', `/calls/${callId}/accept`)).toMatchObject({ success: true, offer })
  expect((await igor.heard()).map(([event]) => event)).toEqual(['call:incoming', 'call:accepted'])
})

const hangUp = (who: 'anna' | 'igor', reason: string) => (people: People, call: string) =>
  people[who].call('POST', `${call}/end`, { reason })

it.each<[string, string, string[], (people: People, call: string) => unknown]>([
  ['nobody answers', 'no_answer', ['call:timeout', 'notification'], () => vi.advanceTimersByTime(10_000)],
  ['the called person declines', 'rejected', ['call:ended'], hangUp('igor', 'rejected')],
  ['the called phone fails', 'error', ['call:ended'], hangUp('igor', 'error')],
  ['the caller gives up', 'cancelled', ['call:ended', 'notification'], hangUp('anna', 'ended')],
  [
    'the caller has gone',
    'cancelled',
    ['call:ended', 'notification'],
    async ({ anna, igor }) => {
      anna.leave()
      await igor.heard()
      vi.advanceTimersByTime(5000)
    },
  ],
])('when %s, the chat says “%s”', async (_, reason, events, end) => {
  const people = await peopleForTest()
  const { anna, igor, dial, state } = people
  state.config.callRingSeconds = 10
  holdTime()
  const { callId, chatId } = (await dial(anna, igor)).body
  await igor.heard()
  await end(people, `/calls/${callId}`)

  const heard = (await igor.heard()).filter(([event]) => /^call:|^notification|newMessage/.test(event))
  expect(heard.map(([event]) => event)).toEqual([...events, 'chat:newMessage'])
  const metadata = { kind: 'call', call_type: 'audio', outcome_status: 'not-connected', reason }
  expect(heard.at(-1)![1]).toMatchObject({ chatId, message: { sender_id: anna.id, metadata } })
  const data = { call_id: callId, caller_id: anna.id, call_type: 'audio', chat_id: chatId, missed: true }
  if (events.includes('notification')) expect(heard[1]![1]).toMatchObject({ type: 'call_missed', data })
  expect((await igor.call('POST', `/calls/${callId}/accept`)).body.code).toBe('WRONG_STATE')
})

it.each([
  ['connected', 'ended', 30, true, null],
  ['silent', 'error', 3, false, null],
  ['not-connected', 'error', 2, false, 'error'],
  ['not-connected', 'ended', 2, false, null],
])(
  'a call is %s after “%s” and %i s, with sound: %s',
  async (outcome_status, reason, seconds, isHeard, why) => {
    const { anna, igor, dial } = await peopleForTest()
    holdTime()
    const { callId } = (await dial(anna, igor)).body
    await igor.call('POST', `/calls/${callId}/accept`)
    vi.advanceTimersByTime(seconds * 1000)
    await anna.call('POST', `/calls/${callId}/end`, { reason })
    const measured = { qualityStats: { samples: 7 }, mediaDurationSeconds: null, mediaConnectedAt: null }
    await anna.call('POST', `/calls/${callId}/stats`, measured)

    // Only then is it known whether they could talk.
    const told = async () => (await igor.heard()).filter(([event]) => event === 'chat:newMessage')
    expect(await told()).toEqual([])
    const heard = { mediaConnectedAt: new Date().toISOString(), mediaDurationSeconds: seconds - 1 }
    if (isHeard) await igor.call('POST', `/calls/${callId}/stats`, { ...measured, ...heard })
    else vi.advanceTimersByTime(6000)
    const conversation_duration_seconds = isHeard ? seconds : null
    const metadata = { outcome_status, reason: why, conversation_duration_seconds }
    expect(await told()).toMatchObject([['chat:newMessage', { message: { metadata } }]])

    const { calls } = (await igor.call('GET', '/calls/history?limit=1')).body
    const reporters = isHeard ? 2 : 1
    expect(calls).toMatchObject([
      {
        id: callId,
        outcome_status,
        status: why ? 'failed' : 'ended',
        caller: { id: anna.id },
        signaling_duration_seconds: seconds,
        media_duration_seconds: isHeard ? seconds - 1 : null,
        conversation_duration_seconds,
        quality_stats: { samples: 7 },
        media_evidence: { reporter_count: reporters, confirmed_reporter_count: reporters - 1 },
      },
    ])
  },
)

it('tells the other one what the camera does, each change once and in order', async () => {
  const { anna, igor, dial } = await peopleForTest()
  const { callId } = (await dial(anna, igor)).body
  await igor.call('POST', `/calls/${callId}/accept`)
  await igor.heard()
  const change = (mediaRevision: number, operationId: string, action = 'video_enabled') =>
    anna.emit('call:media-change', { callId, action, mediaRevision, operationId, isBackCamera: false })

  const answer = { success: true, mediaRevision: 5, operationId: 'operation-1', callType: 'video' }
  const first = await change(5, 'operation-1')
  expect(first).toEqual({ ...answer, authoritativeAction: 'video_enabled' })
  expect(await change(5, 'operation-1')).toEqual(first)
  const conflict = { success: false, code: 'MEDIA_REVISION_CONFLICT', mediaRevision: 5 }
  expect(await change(5, 'operation-2')).toEqual(conflict)
  expect(await change(4, 'operation-2')).toEqual({ ...conflict, code: 'MEDIA_REVISION_STALE' })
  expect(await change(6, 'operation-2', 'video_disabled')).toMatchObject({ callType: 'video' })
  const from = anna.id
  expect(await igor.heard()).toMatchObject([
    ['call:media-change', { callId, from, action: 'video_enabled', mediaRevision: 5, isBackCamera: false }],
    ['call:media-change', { callId, from, action: 'video_disabled', mediaRevision: 6 }],
  ])
})

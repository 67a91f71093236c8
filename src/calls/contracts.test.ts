import { describe, expect, it } from 'vitest'
import { readAcceptedCall, readActiveCalls, readCallHistory, readCreatedCall } from './contracts'

const iceServers = [{ urls: 'stun:a.example:3478' }]
const igor = { id: 'igor', full_name: 'Игорь' }
const offer = { type: 'offer', sdp: 'v=0' }

describe.each([
  ['beside each other', (call: object) => ({ success: true, ...call, iceServers })],
  ['with the servers in data', (call: object) => ({ success: true, ...call, data: { iceServers } })],
  ['all in data', (call: object) => ({ data: { success: true, ...call, iceServers } })],
])('finds what a reply brings %s', (_, reply) => {
  it('of a new call', () =>
    expect(readCreatedCall(reply({ callId: 7, callee: igor }))).toEqual({
      callId: '7',
      callee: igor,
      iceServers,
    }))
  it('of an accepted one', () =>
    expect(readAcceptedCall(reply({ caller: igor, offer }))).toEqual({
      caller: igor,
      offer,
      iceCandidates: [],
      iceServers,
    }))
})

const ended = { id: '1', status: 'ended' }
it.each([
  ['under their name', { success: true, calls: [ended] }],
  ['in data', { data: [ended, { id: 2 }] }],
  ['as the reply itself', [ended]],
])('finds earlier calls %s', (_, reply) => expect(readCallHistory(reply)).toEqual([ended]))

it.each([
  ['a refusal that names a call', readCreatedCall, { success: false, callId: '1' }],
  ['a call that may not have been made', readCreatedCall, { callId: '1', iceServers }],
  ['an answer that may not have been passed on', readAcceptedCall, {}],
  ['a new call without an id', readCreatedCall, { success: true, iceServers }],
  ['a refusal to tell what is on', readActiveCalls, { success: false, calls: [] }],
  ['no list of what is on', readActiveCalls, { success: true }],
  ['no list of earlier calls', readCallHistory, { success: true }],
])('refuses %s', (_, read, reply) => expect(() => read(reply)).toThrow())

import { expect, it } from 'vitest'
import { normalizeIceServers } from './iceServers'

const stun = 'stun:a.example:3478'
const turn = 'turn:a.example:3478?transport=udp'
const account = { username: 'anna', credential: 'secret' }

it.each([
  ['a reply with a list', { iceServers: [{ urls: stun }] }, [{ urls: stun }]],
  ['a list in the data', { success: true, data: { iceServers: [{ urls: stun }] } }, [{ urls: stun }]],
  ['several addresses', [{ urls: [stun, '', turn], ...account }], [{ urls: [stun, turn], ...account }]],
  ['half an account', [{ urls: [stun], username: 'anna' }], [{ urls: stun }]],
  ['a relay without an account, which no browser takes', [{ urls: turn }, { urls: stun }], [{ urls: stun }]],
  ['no address at all', [{ urls: ['https://a.example'] }, {}, null], null],
  ['anything else', 'nothing', null],
])('reads %s', (_, told, servers) => expect(normalizeIceServers(told)).toEqual(servers))

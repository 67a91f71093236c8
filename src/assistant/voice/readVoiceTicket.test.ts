import { expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { readVoiceTicket } from './readVoiceTicket'

const reply = (more: object = {}) => ({
  success: true,
  session: {
    url: 'ws://localhost:3000/v1/realtime',
    protocol: 'kivrel.voice.v1',
    ticket: 'abc_1.De-2',
    model: 'gpt-realtime-2026',
    maxSeconds: 600,
    expiresAt: inSeconds(45),
    ...more,
  },
})
const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString()

it('takes a ticket for the relay of this deployment', () => {
  expect(readVoiceTicket(reply())).toMatchObject({ maxSeconds: 600 })
  vi.spyOn(settings, 'voiceRelay', 'get').mockReturnValue('wss://voice.example')
  const url = 'wss://voice.example/v1/realtime'
  expect(readVoiceTicket(reply({ url }))).toMatchObject({ url })
  expect(() => readVoiceTicket(reply())).toThrow('url')
})

it.each([
  ['with its success', { data: reply() }],
  ['wrapped once more', { success: true, data: reply() }],
  ['without its success', { success: true, data: { session: reply().session } }],
])('takes one that stands in data, %s', (_, wrapped) =>
  expect(readVoiceTicket(wrapped)).toMatchObject({ maxSeconds: 600 }),
)

it.each([
  ['says no', { ...reply(), success: false }],
  ['says no in its data', { success: true, data: { ...reply(), success: false } }],
  ['says nothing', { session: reply().session }],
])('takes none from a reply that %s', (_, refusal) => expect(() => readVoiceTicket(refusal)).toThrow())

it.each([
  ['url', 'ws://localhost:3000/v2/realtime'],
  ['protocol', 'kivrel.voice.v2'],
  ['ticket', 'abc'],
  ['ticket', `a.${'b'.repeat(2047)}`],
  ['model', 'gpt-realtime '],
  ['maxSeconds', 3601],
  ['maxSeconds', 0],
  ['expiresAt', inSeconds(-1)],
  ['expiresAt', inSeconds(120)],
])('refuses one whose %s is "%s"', (field, value) =>
  expect(() => readVoiceTicket(reply({ [field]: value }))).toThrow(
    `ASSISTANT_VOICE_SESSION_TICKET_INVALID: session.${field}`,
  ),
)

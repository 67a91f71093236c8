import { expect, it } from 'vitest'
import { translate } from '@/lib/texts'
import {
  classifyCallOutcome,
  getConversationSeconds,
  presentCallSystemMessage,
  summarizeCallOutcomes,
} from './callOutcome'

const accepted = { status: 'ended', accepted_at: '2026-12-24T10:00:00Z' }

it.each([
  ['connected', { outcome_status: 'connected', status: 'ringing' }],
  ['in-progress', { outcome_status: 'CONNECTED', status: 'ringing' }],
  ['in-progress', {}],
  ['not-connected', { status: 'Ended' }],
  ['connected', { ...accepted, signaling_duration_seconds: 2, media_status: 'confirmed' }],
  ['not-connected', { ...accepted, signaling_duration_seconds: 2 }],
  ['silent', { ...accepted, signaling_duration_seconds: 3 }],
  ['silent', { status: 'ended', signaling_status: 'accepted', duration_seconds: '10' }],
  ['silent', { ...accepted, signaling_duration_seconds: null, duration_seconds: 10 }],
  ['not-connected', { ...accepted, signaling_duration_seconds: '', duration_seconds: 10 }],
  ['not-connected', { ...accepted, signaling_duration_seconds: 'long', media_status: 'confirmed' }],
])('says %s of %j', (outcome, call) => expect(classifyCallOutcome(call)).toBe(outcome))

it('knows how long people talked, and only then', () => {
  const told = { conversation_duration_seconds: null, media_duration_seconds: 42 }
  expect(getConversationSeconds({ outcome_status: 'connected', ...told })).toBe(42)
  expect(getConversationSeconds({ outcome_status: 'connected', conversation_duration_seconds: 0 })).toBe(0)
  expect(getConversationSeconds({ outcome_status: 'silent', ...told })).toBeNull()
})

const say = (metadata: object, viewerId?: unknown, content = '') => {
  const message = {
    message_type: 'system' as const,
    content,
    metadata: { kind: 'call', call_type: 'audio', caller_id: 7, callee_id: 'igor', ...metadata },
  }
  const told = presentCallSystemMessage(message, { viewerId })
  return told && translate(told.messageKey, told.params)
}
const talk = (seconds: unknown) => ({ outcome_status: 'connected', conversation_duration_seconds: seconds })

it.each([
  ['✅ Голосовой звонок · 0:59', talk(59.9), undefined],
  ['✅ Голосовой звонок · 1:00:00', talk(3600), 'anna'],
  ['↗️ Исходящий голосовой звонок · 1:02:05', talk(3725), '7'],
  ['↙️ Входящий видеозвонок · 1:05', { ...talk(65), call_type: 'video' }, 'igor'],
  ['📵 Голосовой звонок без ответа', { outcome_status: 'not-connected', reason: 'BUSY' }, 7],
  ['📵 Вы отклонили голосовой звонок', { outcome_status: 'not-connected', reason: 'declined' }, 'igor'],
  ['📵 Голосовой звонок не состоялся', { outcome_status: 'not-connected', reason: 'constructor' }, null],
  ['⚠️ Голосовой звонок · медиа не подтверждено', { outcome_status: 'silent' }, ''],
])('tells "%s"', (text, metadata, viewer) => expect(say(metadata, viewer)).toBe(text))

it('keeps the own text of a message that tells too little', () => {
  expect(say(talk(undefined), 7, ' Звонок, 2 мин ')).toBe('↗️ Исходящий · Звонок, 2 мин')
  expect(say(talk(undefined), 'olga', 'Звонок, 2 мин')).toBeNull()
  expect(say({ call_type: 'fax', outcome_status: 'silent' }, 7)).toBeNull()
  expect(presentCallSystemMessage({ message_type: 'system', content: 'Заявка принята' })).toBeNull()
})

it('sums up', () => {
  expect(summarizeCallOutcomes([talk(2), talk(3), talk(null), { status: 'missed' }, {}])).toEqual({
    total: 5,
    connected: 3,
    silent: 0,
    notConnected: 1,
    inProgress: 1,
    averageConversationSeconds: 3,
  })
  expect(summarizeCallOutcomes(null)).toMatchObject({ total: 0, averageConversationSeconds: 0 })
})

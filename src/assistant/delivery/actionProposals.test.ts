import { expect, it } from 'vitest'
import { readAction } from './actionProposals'
import { parseAssistantDeliveryEnvelope } from './deliveryEnvelope'
import { step, testEnvelope } from './testEnvelope'

const igor = { userId: '00000000-0000-4000-8000-000000000002', name: 'Игорь' }
const message = { ...igor, chatId: null, text: 'Застрял' }
const description = 'Сел аккумулятор'
const r2 = { risk: 'R2', confirmation: 'visual' }

const screen = (route: string, changes = {}) => step('ui.open_screen', { route }, { risk: 'R0', ...changes })
const way = (destination: unknown) => step('navigation.start', { destination }, r2)
const emergency = (service: string, number: unknown, changes = r2) =>
  step('phone.emergency_call', { service, number }, changes)

const read = (proposal: object) => {
  const { result } = parseAssistantDeliveryEnvelope(testEnvelope({ proposals: [proposal] }))
  return readAction(result.proposals[0]!)
}

it.each([
  [screen('my-requests'), { kind: 'screen', what: 'my-requests' }],
  [way('  Вокзал '), { kind: 'route', what: { destination: 'Вокзал' } }],
  [way('а'.repeat(240)), { kind: 'route' }],
  [step('call.start', { ...igor, video: true }), { kind: 'call', what: { ...igor, video: true } }],
  [step('chat.send_message', message), { kind: 'message', what: message }],
  [step('chat.send_message', { ...message, text: '**Застрял**' }), { what: message }],
  [emergency('gas', '104'), { kind: 'emergency', what: { service: 'gas', number: '104' } }],
  [
    step('help_request.create_draft', { description, problemType: 'battery', offeredPrice: '700' }),
    { kind: 'draft', what: { description, problemType: 'battery', offeredPrice: 700 } },
  ],
])('offers %j', (proposal, action) => expect(read(proposal)).toMatchObject(action))

it.each([
  [screen('cases')],
  [screen('map', { risk: 'R1' })],
  [screen('map', { ownership: 'server-owned' })],
  [way(' а ')],
  [way('а'.repeat(241))],
  [step('call.start', igor)],
  [step('call.start', { ...igor, video: false }, { confirmation: 'visual' })],
  [step('call.start', { ...igor, name: 'И'.repeat(41), video: false })],
  [step('chat.send_message', { ...igor, text: 'Застрял' })],
  [step('chat.send_message', { ...message, text: ' ' })],
  [step('chat.send_message', { ...message, text: '---' })],
  [step('chat.send_message', { ...message, text: 'а'.repeat(1001) })],
  [emergency('fire', '112')],
  [emergency('emergency', 112)],
  [emergency('toString', '112')],
  [emergency('gas', '104', { ...r2, confirmation: 'full-review' })],
  [step('help_request.create_draft', { description: 'Сел' })],
  [step('help_request.create_draft', null)],
  [step('some.future_kind', {})],
])('offers no action for %j', proposal => expect(read(proposal)).toBeNull())

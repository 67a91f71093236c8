import { expect, it } from 'vitest'
import { buildAssistantTurnRequest } from './turnRequest'

const caseReference = { id: 'A61C4D27-1F0E-1B53-9C88-0D5E7F1B2A34', version: 3, consentConfirmed: true }
const imageId = 'B61C4D27-1F0E-4B53-9C88-0D5E7F1B2A34'
const clientContext = { locale: 'en', currentScreen: 'cases', online: true } as const
const ask = (question: object) => buildAssistantTurnRequest({ text: 'Стучит', clientContext, ...question })

it('prepares a question as the service wants it', () => {
  const text = 'а'.repeat(4000)
  const request = ask({ text: ` ${text}\n`, caseReference, imageId })
  expect(request).toEqual({
    requestId: expect.stringMatching(/^kv_[\da-f-]{36}$/),
    text,
    clientContext: {
      ...clientContext,
      navigationActive: false,
      activeRequest: false,
      voiceOutputAvailable: false,
      unreadNotifications: 0,
    },
    caseReference: { ...caseReference, id: caseReference.id.toLowerCase() },
    imageId: imageId.toLowerCase(),
  })
  expect(ask({}).requestId).not.toBe(request.requestId)
})

it.each([
  ['only blanks', { text: ' \n' }, 'ASSISTANT_TURN_TEXT_REQUIRED'],
  ['4001 characters', { text: 'а'.repeat(4001) }, 'ASSISTANT_TURN_TEXT_TOO_LONG'],
  ['another image', { imageId: caseReference.id }, 'ASSISTANT_TURN_IMAGE_INVALID'],
  [
    'no consent',
    { caseReference: { ...caseReference, consentConfirmed: false, id: '' } },
    'ASSISTANT_CASE_CONSENT_REQUIRED',
  ],
  ['another case', { caseReference: { ...caseReference, id: 'x' } }, 'ASSISTANT_CASE_REFERENCE_INVALID'],
  ['no version', { caseReference: { ...caseReference, version: 0 } }, 'ASSISTANT_CASE_REFERENCE_INVALID'],
])('sends no question with %s', (_, question, code) =>
  expect(() => ask(question)).toThrow(expect.objectContaining({ code })),
)

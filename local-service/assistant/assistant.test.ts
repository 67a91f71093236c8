import { randomUUID } from 'node:crypto'
import { expect, it } from 'vitest'
import { readAction } from '../../src/assistant/delivery/actionProposals'
import { parseAssistantDeliveryEnvelope } from '../../src/assistant/delivery/deliveryEnvelope'
import { ago, days, idOf, type PersonKey } from '../demo'
import { serviceForTest } from '../testing'

const context = {
  locale: 'ru',
  currentScreen: 'profile',
  online: true,
  navigationActive: false,
  activeRequest: false,
  voiceOutputAvailable: false,
  unreadNotifications: 0,
}
/** A question as the client sends it, each with a number of its own. */
const asked = (text: string, { clientContext, ...more }: { clientContext?: object } = {}) => ({
  requestId: `kv_${randomUUID()}`,
  text,
  clientContext: { ...context, ...clientContext },
  ...more,
})

async function open(key: PersonKey = 'igor') {
  const service = await serviceForTest({ testControls: true })
  const token = await service.signIn(key)
  const call = (method: string, path: string, body?: unknown, headers?: Record<string, string>) =>
    service.call(method, `/assistant/${path}`, { token, body, headers })
  const ask = (text: string, more?: object) => call('POST', 'turn', asked(text, more))
  /** The answer as the client reads it. */
  const answer = async (text: string, more?: object) =>
    parseAssistantDeliveryEnvelope((await ask(text, more)).body).result
  const status = async () => (await call('GET', 'status')).body.assistant
  const change = async (preferences: object, revision?: string) =>
    call('PUT', 'preferences', preferences, { 'If-Match': `"${revision ?? (await status()).revision}"` })
  const turns = async () => (await call('GET', 'conversation')).body.assistant.turns
  return { ...service, token, call, ask, answer, status, change, turns }
}

const igor = { userId: idOf('igor'), name: 'Игорь Мельников' }
const anna = { userId: idOf('anna'), name: 'Анна Соколова' }
const screen = (what: string) => ({ kind: 'screen', what })
const emergency = (service: string) => ({ kind: 'emergency', what: { service } })
const draft = (problemType: string) => ({ kind: 'draft', what: { problemType } })

it('answers by the first words that it knows, with the step that helps', async () => {
  const { answer } = await open()
  const answers: [question: string, words: string, action?: object][] = [
    ['Горит красная лампочка', 'Для вашего Renault Duster:\n**Красная**'],
    ['Горит лампочка, из-под капота дым', 'Выйдите из машины', emergency('fire')],
    ['Пахнет газом', 'Выйдите из машины', emergency('gas')],
    ['Есть раненые', 'скорую', emergency('ambulance')],
    ['Машину угнали', 'Полиция спросит', emergency('police')],
    ['Попал в аварию', 'знак', emergency('emergency')],
    ['Позвони Анне по видео', 'Могу позвонить: Анна', { kind: 'call', what: { ...anna, video: true } }],
    ['Напиши Анне, что я еду', 'Проверьте текст', { kind: 'message', what: { ...anna, text: 'я еду' } }],
    ['Напиши, что взять в дорогу', '## Возьмите с собой'],
    [
      'Как доехать до больницы?',
      'навигатор',
      { kind: 'route', what: { destination: 'Больница скорой помощи' } },
    ],
    ['Маршрут до Светлогорска', 'навигатор', { kind: 'route', what: { destination: 'Светлогорска' } }],
    ['Открой мои заявки', 'Это здесь', screen('my-requests')],
    ['Машина не заводится', 'прикурить', draft('battery')],
    ['Кончился бензин', 'Маяк на Победе', draft('fuel')],
    ['Пробил колесо', 'ручник', draft('tire')],
    ['Съехал в кювет', 'Трос', draft('towing')],
    ['Мотор кипит', 'Не открывайте крышку'],
    ['Пришёл штраф', 'Госуслугах'],
    ['Как устроен Kivrel?', 'заявку', screen('my-requests')],
    ['Спасибо!', 'Здравствуйте'],
    ['Что-то стучит', 'Расскажите подробнее'],
  ]
  for (const [text, words, action] of answers) {
    const { text: said, proposals } = await answer(text)
    expect(said, text).toContain(words)
    expect(proposals.map(readAction), text).toMatchObject(action ? [action] : [])
  }
  const english = await answer('Call Anna', { clientContext: { locale: 'en' } })
  expect(english.text).toBe('I can call Анна Соколова.')
})

it('writes a description for the form of a request', async () => {
  const { answer } = await open()
  const ofForm = (seen: string) =>
    answer(`Помоги. Категории: топливо, колесо. Текущая категория заявки: колесо. Мои наблюдения: ${seen}`, {
      clientContext: { currentScreen: 'create-request' },
    })
  expect(await ofForm('Спустило: левое заднее')).toMatchObject({
    text: 'Спустило: левое заднее',
    proposals: [],
  })
  expect((await ofForm('')).text).toBe('Пробито колесо. Нужна помощь с заменой.')
})

it('refuses a question for the first reason that holds', async () => {
  const { call, state } = await open()
  const settings = state.assistantSettings.get(idOf('igor'))!
  const { switches, consentVersion } = settings
  const [annas, , igors] = [...state.assistanceCases.values()]
  const of = (record = igors!, version = record.version) => ({
    id: record.id,
    version,
    consentConfirmed: true,
  })
  Object.assign(settings, {
    entitled: false,
    consentVersion: '2025-11',
    switches: { ...switches, assistantEnabled: false },
  })
  Object.assign(state.config, { assistantAvailable: false, assistantDailyLimit: 0 })
  const question = {
    ...asked('Позвони Анне: +7 900 000-00-01, и расскажи анекдот'),
    imageId: randomUUID() as string | undefined,
    caseReference: of(annas) as object | undefined,
  }
  const reasons: [status: number, code: string, mend: () => unknown][] = [
    [400, 'ASSISTANT_TURN_REQUEST_INVALID', () => (question.imageId = undefined)],
    [403, 'ASSISTANT_ENTITLEMENT_REQUIRED', () => (settings.entitled = true)],
    [403, 'ASSISTANT_NOT_ENABLED', () => (settings.switches = { ...switches, contactsEnabled: false })],
    [403, 'ASSISTANT_CONSENT_REQUIRED', () => (settings.consentVersion = consentVersion)],
    [503, 'ASSISTANT_RUNTIME_DISABLED', () => (state.config.assistantAvailable = true)],
    [429, 'ASSISTANT_DAILY_QUOTA_EXCEEDED', () => (state.config.assistantDailyLimit = 1)],
    [404, 'ASSISTANT_CASE_UNAVAILABLE', () => (question.caseReference = of(igors, 7))],
    [409, 'ASSISTANT_CASE_CHANGED', () => (question.caseReference = undefined)],
    [422, 'ASSISTANT_SENSITIVE_INPUT_BLOCKED', () => (question.text = 'Позвони Анне и расскажи анекдот')],
    [422, 'ASSISTANT_TOPIC_OUT_OF_SCOPE', () => (question.text = 'Позвони Анне')],
    [403, 'ASSISTANT_TOPIC_CONTACTS_REQUIRED', () => (settings.switches = switches)],
  ]
  for (const [status, code, mend] of reasons) {
    expect(await call('POST', 'turn', question)).toMatchObject({ status, body: { code } })
    mend()
  }
  expect((await call('POST', 'turn', question)).status, 'a refusal costs nothing').toBe(200)
  expect((await call('POST', 'turn', question)).body.code).toBe('ASSISTANT_REQUEST_REPLAYED')
})

it.each(['anna@kivrel.example', '8 (900) 000-00-01', 'XTA210990Y2765432'])(
  'keeps %s to its owner',
  async secret => {
    const { ask, state } = await open()
    expect((await ask(`Что значит ${secret}?`)).body.code).toBe('ASSISTANT_SENSITIVE_INPUT_BLOCKED')
    const record = [...state.assistanceCases.values()].find(({ user_id }) => user_id === idOf('igor'))!
    const caseReference = { id: record.id, version: record.version, consentConfirmed: true }
    expect((await ask('Что дальше?', { caseReference })).status).toBe(200)
    record.description += secret
    expect((await ask('Что дальше?', { caseReference })).body.code).toBe('ASSISTANT_SENSITIVE_INPUT_BLOCKED')
  },
)

it('keeps a talk only while its owner wants that, and never one about a case', async () => {
  const { ask, answer, turns, change, call, state } = await open()
  expect(await turns()).toHaveLength(2)
  const { reservationId, result } = (await ask('Машина не заводится')).body.assistant
  expect((await turns()).at(-1)).toEqual({
    turnId: reservationId,
    question: 'Машина не заводится',
    answer: result.text,
  })

  const record = [...state.assistanceCases.values()].find(({ user_id }) => user_id === idOf('igor'))!
  const about = { id: record.id, version: record.version }
  const advice = await answer('Что дальше?', { caseReference: { ...about, consentConfirmed: true } })
  expect(advice).toMatchObject({ text: expect.stringMatching(/^\*\*Буксировка.*3\./s), caseReference: about })
  expect(await turns()).toHaveLength(3)

  await call('DELETE', 'conversation')
  expect(await turns()).toEqual([])
  await ask('Мотор кипит')
  await change({ history_enabled: false })
  await change({ history_enabled: true })
  expect(await turns()).toEqual([])
})

it('counts the questions of the last 24 hours, forgotten ones too', async () => {
  const { answer, call, state } = await open()
  expect((await answer('Привет')).quota.remaining).toBe(29)
  await call('DELETE', 'conversation')
  expect((await answer('Привет')).quota.remaining).toBe(28)
  for (const turn of state.assistantTurns.values()) turn.created_at = ago(1 * days)
  expect((await answer('Привет')).quota.remaining).toBe(29)
})

it('hears that an answer has arrived', async () => {
  const { ask, call, state } = await open()
  const { reservationId, deliveryAttemptId } = (await ask('Привет')).body.assistant
  const about = { reservationId, deliveryAttemptId }
  const tell = async (delivery: object) => (await call('POST', 'delivery-acknowledgements', delivery)).body
  const heard = { acknowledged: true, ...about }
  expect(await tell(about)).toEqual({ success: true, assistant: { ...heard, duplicate: false } })
  expect(await tell(about)).toEqual({ success: true, assistant: { ...heard, duplicate: true } })
  expect((await tell({ ...about, reservationId: 'x' })).code).toBe('ASSISTANT_HTTP_DELIVERY_REQUEST_INVALID')
  state.assistantTurns.get(reservationId)!.user_id = idOf('anna')
  expect((await tell(about)).code).toBe('ASSISTANT_DELIVERY_ACK_INVALID')
})

it('changes settings only as they were seen, and under the present terms', async () => {
  const { status, change, call } = await open('anna')
  const { revision, consent, authorized } = await status()
  expect([revision, consent.current, authorized.assistantEnabled]).toEqual([
    'kv-assistant-pref-absent',
    false,
    false,
  ])
  const accepted = {
    consent_version: consent.requiredVersion,
    consent_binding_revision: consent.requiredBindingRevision,
  }
  const switchOn = { assistant_enabled: true, ...accepted }

  const older = await change({ ...switchOn, consent_version: '2025-11' })
  expect(older).toMatchObject({ status: 403, body: { code: 'ASSISTANT_CONSENT_REQUIRED' } })
  const { assistant } = (await change(switchOn)).body
  expect(assistant).toMatchObject({
    revision: expect.stringMatching(/^kv-assistant-pref-1-/),
    authorized: { assistantEnabled: true, historyEnabled: false },
  })
  const late = await change({ voice_enabled: true }, revision)
  expect(late).toMatchObject({ status: 409, body: { code: 'ASSISTANT_PREFERENCE_CONFLICT' } })
  expect((await call('DELETE', 'preferences')).body.assistant).toMatchObject({
    revision,
    preferences: { assistantEnabled: false, consentVersion: null },
  })
})

it.each([
  ['anna', { consent: { current: false }, entitlementEligible: true, provider: 'none' }],
  ['igor', { authorized: { contactsEnabled: true }, liveVoice: { available: false } }],
  [
    'olga',
    {
      consent: { current: false },
      preferences: { assistantEnabled: true },
      authorized: { assistantEnabled: false },
    },
  ],
  ['dmitry', { provider: 'openai', liveVoice: { available: true }, voiceConsent: { current: true } }],
  ['pavel', { entitlementEligible: false, entitlement: { code: 'ASSISTANT_ENTITLEMENT_REQUIRED' } }],
] as const)('begins for %s as they left it', async (key, state) => {
  const { status } = await open(key)
  expect(await status()).toMatchObject(state)
})

it('stays off for those who may not have it', async () => {
  const { change } = await open('pavel')
  expect((await change({ voice_enabled: true })).body.code).toBe('ASSISTANT_ENTITLEMENT_REQUIRED')
})

it('takes a photo along with one question', async () => {
  const { call, answer, ask } = await open()
  const send = (type: string, bytes = 8) => {
    const form = new FormData()
    form.append('image', new Blob([new Uint8Array(bytes)], { type }), 'photo')
    return call('POST', 'images', form)
  }
  expect((await send('image/gif')).status).toBe(415)
  expect((await send('image/jpeg', 8 * 1024 * 1024 + 1)).status).toBe(413)
  const { imageId } = (await send('image/jpeg')).body.assistant.image
  expect((await answer('Что это?', { imageId })).text).toContain('Фото получено.')
  expect((await ask('Что это?', { imageId })).body.code).toBe('ASSISTANT_TURN_REQUEST_INVALID')
})

it('answers as a test tells it to, once each', async () => {
  const { origin, ask, answer } = await open('dmitry')
  const answers = [
    { refuse: 'ASSISTANT_PROVIDER_UNAVAILABLE' },
    { text: '<b>', proposals: ['call.start', { id: 1 }] },
  ]
  await fetch(`${origin}/__test/assistant`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ user: 'dmitry', answers }),
  })
  expect((await ask('Привет')).body.code).toBe('ASSISTANT_PROVIDER_UNAVAILABLE')
  const { result } = (await ask('Привет')).body.assistant
  expect(result).toMatchObject({ text: '<b>', proposals: [{ input: igor }, { id: 1 }], finishReason: 'stop' })
  expect((await answer('Привет')).text).toContain('Здравствуйте')
})

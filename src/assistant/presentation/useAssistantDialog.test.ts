import 'fake-indexeddb/auto'
import { AxiosError, type AxiosResponse } from 'axios'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref, shallowRef, type EffectScope } from 'vue'
import { codedError } from '@/lib/codedError'
import { apiService } from '@/server/api/apiService'
import { claimAuthToken } from '@/server/auth/authStorage'
import { testToken } from '@/server/auth/testToken'
import { listAssistantDeliveries } from '@/server/device/assistantDeliveries'
import { clearAll } from '@/server/device/deviceDatabase'
import type { AssistantPlace } from '../assistant'
import type { RequestDraftContext } from '../assistantRequestDraftCore'
import { acceptEnvelope, resume } from '../delivery/deliveryClient'
import * as presentations from '../delivery/presentations'
import { testEnvelope } from '../delivery/testEnvelope'
import { purgePlaintext } from '../delivery/wiping'
import * as settings from '../settings/assistantStatus'
import { useAssistantDialog, type AssistantDialogState } from './useAssistantDialog'
import { useConversationDeletion } from './useConversationDeletion'
import { useHistory } from './useHistory'

const ANNA = '00000000-0000-4000-8000-000000000001'
const FORM = { description: '', problemType: 'battery', availableProblemTypes: ['battery', 'fuel'] }

const api = {
  ask: vi.fn<typeof apiService.createAssistantTurn>(),
  confirm: vi.fn<typeof apiService.acknowledgeAssistantDelivery>(),
  read: vi.fn<typeof apiService.getAssistantConversation>(),
  readSettings: vi.fn(),
}
const turnAvailable = ref(true)
const requestDraft = shallowRef<RequestDraftContext | null>(null)
let scope: EffectScope

function startTalk(place: AssistantPlace = 'profile') {
  scope?.stop()
  scope = effectScope()
  return scope.run(() => {
    const history = useHistory({ isKept: () => true })
    const talk = useAssistantDialog({
      ownerUserId: ANNA,
      place,
      caseRecord: null,
      requestDraft,
      turnAvailable,
      history,
      readSettings: api.readSettings,
    })
    return {
      ...talk,
      history,
      forgetting: useConversationDeletion({ ownerUserId: ANNA, history, talk, silence: vi.fn() }),
    }
  })!
}
const settled = ({ restoring, opening }: AssistantDialogState) =>
  vi.waitFor(() => expect([restoring.value, opening.value]).toEqual([false, false]))

async function openTalk(place?: AssistantPlace) {
  const talk = startTalk(place)
  await settled(talk)
  await talk.openAssistantDialog()
  return talk
}
const textOf = ({ answer }: AssistantDialogState) => answer.value?.delivery.result.text
const isKept = async () => (await resume(ANNA)).deliveries.length

function look(away: boolean) {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(away)
  document.dispatchEvent(new Event('visibilitychange'))
}
/** Answers a question when the test says so. */
function holdReply() {
  let reply = (_envelope: object) => {}
  api.ask.mockImplementationOnce(() => new Promise(resolve => (reply = resolve)))
  return (text: string) => reply(testEnvelope({ text }))
}

beforeEach(async () => {
  vi.restoreAllMocks()
  claimAuthToken(testToken({ id: ANNA }))
  turnAvailable.value = true
  requestDraft.value = null
  api.ask.mockReset().mockImplementation(async ({ text }) => testEnvelope({ text: `Ответ: ${text}` }))
  api.confirm.mockReset().mockImplementation(async delivery => ({
    success: true,
    assistant: { acknowledged: true, ...delivery, duplicate: false },
  }))
  api.readSettings.mockReset()
  api.read.mockReset().mockResolvedValue({ assistant: { turns: [] } })
  vi.spyOn(apiService, 'createAssistantTurn').mockImplementation(api.ask)
  vi.spyOn(apiService, 'acknowledgeAssistantDelivery').mockImplementation(api.confirm)
  vi.spyOn(apiService, 'getAssistantConversation').mockImplementation(api.read)
  await clearAll()
})
afterEach(() => scope.stop())

it('moves an answer into the conversation before the next question, and asks nothing when it can’t', async () => {
  const talk = await openTalk()
  await talk.submitAssistantTurn('Один')
  expect([textOf(talk), talk.pendingQuestion.value]).toEqual(['Ответ: Один', 'Один'])
  await talk.submitAssistantTurn('Два')
  expect(talk.history.turns.value).toMatchObject([{ question: 'Один', answer: 'Ответ: Один' }])
  expect(textOf(talk)).toBe('Ответ: Два')

  await clearAll() // the answer on screen can't be marked any more
  await talk.submitAssistantTurn('Три')
  expect(api.ask).toHaveBeenCalledTimes(2)
  expect([talk.isOpen.value, talk.restoreError.value]).toEqual([
    false,
    'profile.assistant.dialogPresentationCleanupError',
  ])
})

it.each<[string, (talk: AssistantDialogState) => unknown, string, string | null]>([
  ['the person stops it', talk => talk.stopAssistantTurn(), 'Горит лампа', null],
  ['the page goes out of sight', () => look(true), 'Горит лампа', 'profile.assistant.turnStopped'],
  ['the assistant is switched off', () => (turnAvailable.value = false), 'Горит лампа', null],
  ['the dialog is closed', talk => talk.closeAssistantDialog(), '', null],
  ['answers are about to be wiped', talk => talk.hide(), '', null],
  ['the form changes', () => (requestDraft.value = { ...FORM, problemType: 'fuel' }), '', null],
])('ends a question when %s', async (_, end, draft, status) => {
  const talk = await openTalk()
  const reply = holdReply()
  const asked = talk.submitAssistantTurn('Горит лампа')
  await vi.waitFor(() => expect(api.ask).toHaveBeenCalled())
  await end(talk)
  expect(api.ask.mock.calls[0]![1]!.signal!.aborted).toBe(true)
  expect(talk.turnPending.value).toBe(false)
  expect([talk.turnDraft.value, talk.deliveryStatus.value]).toEqual([draft, status])

  // It had arrived already, and counts: nobody has to ask for it again.
  reply('Остановитесь')
  await asked
  await settled(talk)
  expect([talk.turnDraft.value, talk.saved.value.length]).toEqual(['', 1])
  const line = talk.isOpen.value ? talk.turnStatus : talk.deliveryStatus
  expect(line.value).toBe('profile.assistant.turnStoredForRestore')
})

it('shows a question once, also when the service has kept it before its answer comes', async () => {
  const talk = await openTalk()
  const reply = holdReply()
  const asked = talk.submitAssistantTurn('Горит лампа')
  const kept = (turnId: string) => ({ turnId, question: 'Горит лампа', answer: 'Остановитесь' })
  api.read.mockResolvedValue({ assistant: { turns: [kept('earlier'), kept('now')] } })
  await talk.history.loadAssistantConversation()
  const questions = () => [...talk.conversation.value.map(({ turnId }) => turnId), talk.pendingQuestion.value]
  expect(questions()).toEqual(['earlier', 'Горит лампа'])

  api.read.mockImplementation(async () => {
    const { reservationId } = talk.answer.value!.delivery
    return { assistant: { turns: [kept('earlier'), kept(reservationId)] } }
  })
  reply('Остановитесь')
  await asked
  await vi.waitFor(() => expect(questions()).toEqual(['earlier', 'Горит лампа']))
})

it('leaves alone what has been written while a question was under way', async () => {
  const talk = await openTalk()
  holdReply()
  void talk.submitAssistantTurn('Горит лампа')
  talk.turnDraft.value = 'Что-то другое'
  talk.stopAssistantTurn()
  expect(talk.turnDraft.value).toBe('Что-то другое')
})

it.each([
  ['can be renewed', true, [null, 'profile.assistant.turnSignInRenewed']],
  ['is over', false, ['profile.assistant.turnSessionExpired', null]],
])('says what to do after a refused token when the sign-in %s', async (_, isRenewed, told) => {
  const talk = await openTalk()
  api.readSettings.mockImplementation(async () => {
    await new Promise(resolve => setTimeout(resolve))
    turnAvailable.value = isRenewed
  })
  const response = { status: 401, data: {} } as AxiosResponse
  api.ask.mockRejectedValue(new AxiosError('', '', undefined, null, response))
  await talk.submitAssistantTurn('Горит лампа')
  await vi.waitFor(() => expect(api.readSettings).toHaveResolved())
  expect([talk.turnError.value, talk.turnStatus.value]).toEqual(told)
  expect(talk.turnDraft.value).toBe('Горит лампа')
})

it('finds the answer to a question whose reply was lost among what the service keeps', async () => {
  const turn = (turnId: string) => ({ turnId, question: 'Горит лампа', answer: 'Остановитесь' })
  api.read.mockResolvedValue({ assistant: { turns: [turn('earlier')] } })
  const talk = await openTalk()
  await vi.waitFor(() => expect(talk.history.hasKept.value).toBe(true))
  api.ask.mockRejectedValue(new AxiosError('Network Error', 'ERR_NETWORK'))
  await talk.submitAssistantTurn('Горит лампа')
  await nextTick()
  expect([talk.turnDraft.value, talk.turnError.value]).toEqual([
    'Горит лампа',
    'profile.assistant.turnDeliveryUnknown',
  ])
  api.read.mockResolvedValue({ assistant: { turns: [turn('earlier'), turn('new')] } })
  await talk.history.loadAssistantConversation()
  await nextTick()
  expect([talk.turnDraft.value, talk.turnError.value]).toEqual(['', null])
  expect(api.ask).toHaveBeenCalledTimes(1)
})

it('reads the settings again after a refusal that they explain', async () => {
  const talk = await openTalk()
  api.ask.mockRejectedValue(codedError('ASSISTANT_CONSENT_REQUIRED'))
  await talk.submitAssistantTurn('Горит лампа')
  expect(talk.turnError.value).toBe('profile.assistant.turnConsentRequired')
  expect(api.readSettings).not.toHaveBeenCalled()
  await talk.closeAssistantDialog()
  expect(api.readSettings).toHaveBeenCalledTimes(1)
})

it.each<[string, boolean, (talk: AssistantDialogState) => unknown, string | undefined, string | null]>([
  ['keeps an answer although an earlier wiping was never finished', true, () => {}, 'Остановитесь', null],
  ['keeps none that isn’t allowed', false, () => {}, undefined, 'profile.assistant.turnDeliveryFailed'],
  ['keeps none while all are being wiped', true, talk => talk.hide(), undefined, null],
])('%s', async (_, assistantEnabled, meanwhile, text, error) => {
  vi.spyOn(settings, 'parseAssistantStatus').mockReturnValue({ authorized: { assistantEnabled } } as never)
  vi.spyOn(apiService, 'getAssistantStatus').mockResolvedValue({})
  await purgePlaintext(ANNA)
  const talk = await openTalk()
  const reply = holdReply()
  const asked = talk.submitAssistantTurn('Горит лампа')
  await vi.waitFor(() => expect(api.ask).toHaveBeenCalled())
  meanwhile(talk)
  reply('Остановитесь')
  await asked
  expect([textOf(talk), talk.turnError.value]).toEqual([text, error])
  expect((await listAssistantDeliveries(ANNA)).length).toBe(text ? 1 : 0)
})

it('goes from one saved answer to the next, and then to a new question', async () => {
  for (const text of ['Старый', 'Новый']) {
    await acceptEnvelope(ANNA, testEnvelope({ text }))
    await new Promise(resolve => setTimeout(resolve, 2))
  }
  const talk = startTalk()
  await settled(talk)
  await talk.openAssistantDialog({ restoreSaved: true })
  const seen = [textOf(talk)]
  for (let left = 2; left; left--) {
    await talk.acknowledgePresentedAnswer()
    seen.push(textOf(talk))
  }
  expect(seen).toEqual(['Новый', 'Старый', undefined])
  expect([talk.isOpen.value, talk.reviewingSaved.value, await isKept()]).toEqual([true, false, 0])
})

it('only closes after a saved answer while no question can be asked', async () => {
  await acceptEnvelope(ANNA, testEnvelope())
  await acceptEnvelope(ANNA, testEnvelope())
  turnAvailable.value = false
  const talk = await openTalk()
  await talk.acknowledgePresentedAnswer()
  await settled(talk)
  expect([talk.isOpen.value, talk.saved.value.length]).toEqual([false, 1])
})

/** Another window takes the answer as soon as nobody holds it. */
async function showElsewhere() {
  const [record] = await listAssistantDeliveries(ANNA)
  const hour = (count: number) => new Date(Date.now() + count * 3_600_000).toISOString()
  const lease = { presentationClaimedAt: hour(1), presentationClaimExpiresAt: hour(2) }
  await presentations.claimAssistantDeliveryPresentation(record!, { presentationClaimId: 'other', ...lease })
}

it.each([
  ['for as long as nobody else shows it', async () => {}, true, null],
  ['until another window shows it', showElsewhere, false, 'profile.assistant.dialogLeaseLost'],
])('keeps an answer on screen %s', async (_, meanwhile, isOpen, error) => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const talk = await openTalk()
  await talk.submitAssistantTurn('Горит лампа')
  const renewed = vi.spyOn(presentations, 'renewAssistantDeliveryPresentationClaim')
  await meanwhile()
  vi.advanceTimersByTime(30_000)
  vi.useRealTimers()
  await vi.waitFor(() => {
    expect(renewed).toHaveResolved()
    expect([talk.isOpen.value, talk.restoreError.value]).toEqual([isOpen, error])
  })
})

it.each([
  ['shows the answer again', async () => {}, true, null],
  ['gives way to the window that shows it now', showElsewhere, false, 'profile.assistant.dialogLeaseLost'],
])('covers the talk while a photo is chosen, and then %s', async (_, meanwhile, isOpen, error) => {
  const talk = await openTalk()
  await talk.submitAssistantTurn('Горит лампа')
  await talk.whileAway(async () => {
    look(true)
    expect([talk.isOpen.value, talk.isCovered.value]).toEqual([true, true])
    await meanwhile()
    look(false)
  })
  await vi.waitFor(() =>
    expect([talk.isCovered.value, talk.isOpen.value, talk.restoreError.value]).toEqual([
      !isOpen,
      isOpen,
      error,
    ]),
  )
})

it('goes on with a description for the form, also from a card that was closed, until the form changes', async () => {
  requestDraft.value = FORM
  const first = await openTalk('request')
  expect(first.turnDraft.value).toContain('категории заявки: аккумулятор, топливо. Текущая')
  await first.submitAssistantTurn('Опиши')
  first.review.text.value = 'Не заводится, стартер щёлкает'
  first.review.isConfirmed.value = true
  expect(first.review.canApply.value).toBe(true)
  await first.closeAssistantDialog()

  const talk = startTalk('request')
  const { text, canApply, isOffered } = talk.review
  await settled(talk)
  await talk.openAssistantDialog({ restoreSaved: true })
  expect([text.value, canApply.value]).toEqual(['Не заводится, стартер щёлкает', false])
  requestDraft.value = { ...FORM, description: 'Другое' }
  await settled(talk)
  await talk.openAssistantDialog({ restoreSaved: true })
  expect([textOf(talk), isOffered.value]).toEqual(['Ответ: Опиши', false])
})

it('leaves nothing behind of a conversation that is forgotten, not even what is just being loaded', async () => {
  const talk = await openTalk()
  await talk.submitAssistantTurn('Горит лампа')
  let arrive = (_reply: unknown) => {}
  api.read.mockImplementation(() => new Promise(resolve => (arrive = resolve)))
  const loading = talk.history.loadAssistantConversation()
  vi.spyOn(apiService, 'forgetAssistantConversation').mockResolvedValue({})
  await talk.forgetting.forgetAssistantHistory()
  arrive({ assistant: { turns: [{ turnId: '1', question: 'Горит лампа', answer: 'Остановитесь' }] } })
  await loading
  expect([textOf(talk), talk.pendingQuestion.value, talk.history.turns.value]).toEqual([undefined, '', []])
  expect((await listAssistantDeliveries(ANNA)).map(({ result }) => result)).toEqual([null])

  await talk.submitAssistantTurn('И ещё')
  expect(textOf(talk)).toBe('Ответ: И ещё')
})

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

function startDialog(place: AssistantPlace = 'profile') {
  scope?.stop()
  scope = effectScope()
  return scope.run(() => {
    const history = useHistory({ isKept: () => true })
    const dialog = useAssistantDialog({
      ownerUserId: ANNA,
      place,
      caseRecord: null,
      requestDraft,
      turnAvailable,
      history,
      readSettings: api.readSettings,
    })
    return {
      ...dialog,
      history,
      forgetting: useConversationDeletion({ ownerUserId: ANNA, history, dialog, silence: vi.fn() }),
    }
  })!
}
const settled = ({ restoring, opening }: AssistantDialogState) =>
  vi.waitFor(() => expect([restoring.value, opening.value]).toEqual([false, false]))

async function openDialog(place?: AssistantPlace) {
  const dialog = startDialog(place)
  await settled(dialog)
  await dialog.openAssistantDialog()
  return dialog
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
  const dialog = await openDialog()
  await dialog.submitAssistantTurn('Один')
  expect([textOf(dialog), dialog.pendingQuestion.value]).toEqual(['Ответ: Один', 'Один'])
  await dialog.submitAssistantTurn('Два')
  expect(dialog.history.turns.value).toMatchObject([{ question: 'Один', answer: 'Ответ: Один' }])
  expect(textOf(dialog)).toBe('Ответ: Два')

  await clearAll() // the answer on screen can't be marked any more
  await dialog.submitAssistantTurn('Три')
  expect(api.ask).toHaveBeenCalledTimes(2)
  expect([dialog.isOpen.value, dialog.restoreError.value]).toEqual([
    false,
    'profile.assistant.dialogPresentationCleanupError',
  ])
})

it.each<[string, (dialog: AssistantDialogState) => unknown, string, string | null]>([
  ['the person stops it', dialog => dialog.stopAssistantTurn(), 'Горит лампа', null],
  ['the page goes out of sight', () => look(true), 'Горит лампа', 'profile.assistant.turnStopped'],
  ['the assistant is switched off', () => (turnAvailable.value = false), 'Горит лампа', null],
  [
    'the dialog is closed',
    dialog => dialog.closeAssistantDialog(),
    'Горит лампа',
    'profile.assistant.turnStopped',
  ],
  ['answers are about to be wiped', dialog => dialog.hide(), '', null],
  ['the form changes', () => (requestDraft.value = { ...FORM, problemType: 'fuel' }), '', null],
])('ends a question when %s', async (_, end, draft, status) => {
  const dialog = await openDialog()
  const reply = holdReply()
  const asked = dialog.submitAssistantTurn('Горит лампа')
  await vi.waitFor(() => expect(api.ask).toHaveBeenCalled())
  await end(dialog)
  expect(api.ask.mock.calls[0]![1]!.signal!.aborted).toBe(true)
  expect(dialog.turnPending.value).toBe(false)
  expect([dialog.turnDraft.value, dialog.deliveryStatus.value]).toEqual([draft, status])

  // It had arrived already, and counts: nobody has to ask for it again.
  reply('Остановитесь')
  await asked
  await settled(dialog)
  expect([dialog.turnDraft.value, dialog.saved.value.length]).toEqual(['', 1])
  const line = dialog.isOpen.value ? dialog.turnStatus : dialog.deliveryStatus
  expect(line.value).toBe('profile.assistant.turnStoredForRestore')
})

it('shows a question once, also when the service has kept it before its answer comes', async () => {
  const dialog = await openDialog()
  const reply = holdReply()
  const asked = dialog.submitAssistantTurn('Горит лампа')
  const kept = (turnId: string) => ({ turnId, question: 'Горит лампа', answer: 'Остановитесь' })
  api.read.mockResolvedValue({ assistant: { turns: [kept('earlier'), kept('now')] } })
  await dialog.history.loadAssistantConversation()
  const questions = () => [
    ...dialog.conversation.value.map(({ turnId }) => turnId),
    dialog.pendingQuestion.value,
  ]
  expect(questions()).toEqual(['earlier', 'Горит лампа'])

  api.read.mockImplementation(async () => {
    const { reservationId } = dialog.answer.value!.delivery
    return { assistant: { turns: [kept('earlier'), kept(reservationId)] } }
  })
  reply('Остановитесь')
  await asked
  await vi.waitFor(() => expect(questions()).toEqual(['earlier', 'Горит лампа']))
})

it('leaves alone what has been written while a question was under way', async () => {
  const dialog = await openDialog()
  holdReply()
  void dialog.submitAssistantTurn('Горит лампа')
  dialog.turnDraft.value = 'Что-то другое'
  dialog.stopAssistantTurn()
  expect(dialog.turnDraft.value).toBe('Что-то другое')
})

it.each([
  ['can be renewed', true, [null, 'profile.assistant.turnSignInRenewed']],
  ['is over', false, ['profile.assistant.turnSessionExpired', null]],
])('says what to do after a refused token when the sign-in %s', async (_, isRenewed, told) => {
  const dialog = await openDialog()
  api.readSettings.mockImplementation(async () => {
    await new Promise(resolve => setTimeout(resolve))
    turnAvailable.value = isRenewed
  })
  const response = { status: 401, data: {} } as AxiosResponse
  api.ask.mockRejectedValue(new AxiosError('', '', undefined, null, response))
  await dialog.submitAssistantTurn('Горит лампа')
  await vi.waitFor(() => expect(api.readSettings).toHaveResolved())
  expect([dialog.turnError.value, dialog.turnStatus.value]).toEqual(told)
  expect(dialog.turnDraft.value).toBe('Горит лампа')
})

it('finds the answer to a question whose reply was lost among what the service keeps', async () => {
  const turn = (turnId: string) => ({ turnId, question: 'Горит лампа', answer: 'Остановитесь' })
  api.read.mockResolvedValue({ assistant: { turns: [turn('earlier')] } })
  const dialog = await openDialog()
  await vi.waitFor(() => expect(dialog.history.hasKept.value).toBe(true))
  api.ask.mockRejectedValue(new AxiosError('Network Error', 'ERR_NETWORK'))
  await dialog.submitAssistantTurn('Горит лампа')
  await nextTick()
  expect([dialog.turnDraft.value, dialog.turnError.value]).toEqual([
    'Горит лампа',
    'profile.assistant.turnDeliveryUnknown',
  ])
  api.read.mockResolvedValue({ assistant: { turns: [turn('earlier'), turn('new')] } })
  await dialog.history.loadAssistantConversation()
  await nextTick()
  expect([dialog.turnDraft.value, dialog.turnError.value]).toEqual(['', null])
  expect(api.ask).toHaveBeenCalledTimes(1)
})

it('takes no earlier answer for that to a lost question when all of them come late', async () => {
  const lost = new AxiosError('Network Error', 'ERR_NETWORK')
  api.read.mockRejectedValue(lost)
  const dialog = await openDialog()
  api.ask.mockRejectedValue(lost)
  await dialog.submitAssistantTurn('Горит лампа')
  const turns = ['Горит лампа', 'Спасибо'].map(question => ({ turnId: question, question, answer: 'Да' }))
  for (const [last, left] of [
    [[], 'Горит лампа'],
    [[{ ...turns[0]!, turnId: 'new' }], ''],
  ] as const) {
    api.read.mockResolvedValue({ assistant: { turns: [...turns, ...last] } })
    await dialog.history.loadAssistantConversation()
    await nextTick()
    expect(dialog.turnDraft.value).toBe(left)
  }
})

it('reads the settings again after a refusal that they explain', async () => {
  const dialog = await openDialog()
  api.ask.mockRejectedValue(codedError('ASSISTANT_CONSENT_REQUIRED'))
  await dialog.submitAssistantTurn('Горит лампа')
  expect(dialog.turnError.value).toBe('profile.assistant.turnConsentRequired')
  expect(api.readSettings).not.toHaveBeenCalled()
  await dialog.closeAssistantDialog()
  expect(api.readSettings).toHaveBeenCalledTimes(1)
})

it.each<[string, boolean, (dialog: AssistantDialogState) => unknown, string | undefined, string | null]>([
  ['keeps an answer although an earlier wiping was never finished', true, () => {}, 'Остановитесь', null],
  ['keeps none that isn’t allowed', false, () => {}, undefined, 'profile.assistant.turnDeliveryFailed'],
  ['keeps none while all are being wiped', true, dialog => dialog.hide(), undefined, null],
])('%s', async (_, assistantEnabled, meanwhile, text, error) => {
  vi.spyOn(settings, 'parseAssistantStatus').mockReturnValue({ authorized: { assistantEnabled } } as never)
  vi.spyOn(apiService, 'getAssistantStatus').mockResolvedValue({})
  await purgePlaintext(ANNA)
  const dialog = await openDialog()
  const reply = holdReply()
  const asked = dialog.submitAssistantTurn('Горит лампа')
  await vi.waitFor(() => expect(api.ask).toHaveBeenCalled())
  meanwhile(dialog)
  reply('Остановитесь')
  await asked
  expect([textOf(dialog), dialog.turnError.value]).toEqual([text, error])
  expect((await listAssistantDeliveries(ANNA)).length).toBe(text ? 1 : 0)
})

it('goes from one saved answer to the next, and then to a new question', async () => {
  for (const text of ['Старый', 'Новый']) {
    await acceptEnvelope(ANNA, testEnvelope({ text }))
    await new Promise(resolve => setTimeout(resolve, 2))
  }
  const dialog = startDialog()
  await settled(dialog)
  await dialog.openAssistantDialog({ restoreSaved: true })
  const seen = [textOf(dialog)]
  for (let left = 2; left; left--) {
    await dialog.acknowledgePresentedAnswer()
    seen.push(textOf(dialog))
  }
  expect(seen).toEqual(['Новый', 'Старый', undefined])
  expect([dialog.isOpen.value, dialog.reviewingSaved.value, await isKept()]).toEqual([true, false, 0])
})

it('only closes after a saved answer while no question can be asked', async () => {
  await acceptEnvelope(ANNA, testEnvelope())
  await acceptEnvelope(ANNA, testEnvelope())
  turnAvailable.value = false
  const dialog = await openDialog()
  await dialog.acknowledgePresentedAnswer()
  await settled(dialog)
  expect([dialog.isOpen.value, dialog.saved.value.length]).toEqual([false, 1])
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
  const dialog = await openDialog()
  await dialog.submitAssistantTurn('Горит лампа')
  const renewed = vi.spyOn(presentations, 'renewAssistantDeliveryPresentationClaim')
  await meanwhile()
  vi.advanceTimersByTime(30_000)
  vi.useRealTimers()
  await vi.waitFor(() => {
    expect(renewed).toHaveResolved()
    expect([dialog.isOpen.value, dialog.restoreError.value]).toEqual([isOpen, error])
  })
})

it.each([
  ['shows the answer again', async () => {}, true, null],
  ['gives way to the window that shows it now', showElsewhere, false, 'profile.assistant.dialogLeaseLost'],
])('covers the dialog while a photo is chosen, and then %s', async (_, meanwhile, isOpen, error) => {
  const dialog = await openDialog()
  await dialog.submitAssistantTurn('Горит лампа')
  await dialog.whileAway(async () => {
    look(true)
    expect([dialog.isOpen.value, dialog.isCovered.value]).toEqual([true, true])
    await meanwhile()
    look(false)
  })
  await vi.waitFor(() =>
    expect([dialog.isCovered.value, dialog.isOpen.value, dialog.restoreError.value]).toEqual([
      !isOpen,
      isOpen,
      error,
    ]),
  )
})

it('goes on with a description for the form, also from a card that was closed, until the form changes', async () => {
  requestDraft.value = FORM
  const first = await openDialog('request')
  expect(first.turnDraft.value).toContain('категории заявки: аккумулятор, топливо. Текущая')
  await first.submitAssistantTurn('Опиши')
  first.review.text.value = 'Не заводится, стартер щёлкает'
  first.review.isConfirmed.value = true
  expect(first.review.canApply.value).toBe(true)
  await first.closeAssistantDialog()

  const dialog = startDialog('request')
  const { text, canApply, isOffered } = dialog.review
  await settled(dialog)
  await dialog.openAssistantDialog({ restoreSaved: true })
  expect([text.value, canApply.value]).toEqual(['Не заводится, стартер щёлкает', false])
  requestDraft.value = { ...FORM, description: 'Другое' }
  await settled(dialog)
  await dialog.openAssistantDialog({ restoreSaved: true })
  expect([textOf(dialog), isOffered.value]).toEqual(['Ответ: Опиши', false])
})

it.each<[question: string, ask: (prepared: string) => string, answer: string, text: string]>([
  ['as it was prepared', asked => asked, '**Кювет**', 'Кювет\nУ Ленты'],
  ['whose words the answer repeats', asked => asked, 'Кювет у ленты', 'Кювет у ленты'],
  ['with more words', asked => `${asked}, за мостом`, 'Кювет', 'Кювет\nУ Ленты, за мостом'],
  ['with corrected words', asked => asked.replace(/Застрял.+/, 'У моста'), 'Кювет', 'Кювет\nУ моста'],
  [
    'with a corrected sentence',
    asked => asked.replace('Есть трос', 'Троса нет'),
    'Кювет',
    'Кювет\nТроса нет. У Ленты',
  ],
  ['of another kind', () => 'Опиши короче', 'Кювет', 'Кювет\nУ Ленты'],
  ['without an answer', asked => asked, '', 'У Ленты'],
])('keeps somebody’s own words after a question %s', async (_, ask, answer, text) => {
  requestDraft.value = { ...FORM, description: 'Застрял. Есть трос. У Ленты', offered: 'Застрял. Есть трос.' }
  api.ask.mockResolvedValue(testEnvelope({ text: answer }))
  const dialog = await openDialog('request')
  await dialog.submitAssistantTurn(ask(dialog.turnDraft.value))
  expect(dialog.review.text.value).toBe(text)
})

it.each([
  ['застрял у Ленты', 'Я у Ленты\nзастрял у Ленты', 'Я у Ленты'],
  ['у ленты', 'Я у Ленты', 'Я '],
])('keeps also what somebody has told only the assistant: %s', async (told, text, offered) => {
  requestDraft.value = FORM
  api.ask.mockResolvedValue(testEnvelope({ text: 'Я у Ленты' }))
  const { review, turnDraft, submitAssistantTurn } = await openDialog('request')
  await submitAssistantTurn(turnDraft.value + told)
  review.text.value += ', быстро'
  expect([review.text.value, review.offered.value]).toEqual([`${text}, быстро`, offered])
  review.text.value = 'Я возле Ленты'
  expect(review.offered.value, 'it may say the same').toBe('')
})

it('leaves nothing behind of a conversation that is forgotten, not even what is just being loaded', async () => {
  const dialog = await openDialog()
  await dialog.submitAssistantTurn('Горит лампа')
  let arrive = (_reply: unknown) => {}
  api.read.mockImplementation(() => new Promise(resolve => (arrive = resolve)))
  const loading = dialog.history.loadAssistantConversation()
  vi.spyOn(apiService, 'forgetAssistantConversation').mockResolvedValue({})
  await dialog.forgetting.forgetAssistantHistory()
  arrive({ assistant: { turns: [{ turnId: '1', question: 'Горит лампа', answer: 'Остановитесь' }] } })
  await loading
  expect([textOf(dialog), dialog.pendingQuestion.value, dialog.history.turns.value]).toEqual([
    undefined,
    '',
    [],
  ])
  expect((await listAssistantDeliveries(ANNA)).map(({ result }) => result)).toEqual([null])

  await dialog.submitAssistantTurn('И ещё')
  expect(textOf(dialog)).toBe('Ответ: И ещё')
})

it('keeps what somebody has written in their profile while they look at other screens', async () => {
  const dialog = await openDialog()
  dialog.turnDraft.value = 'Горит лампа'
  const later = await openDialog()
  expect(later.turnDraft.value).toBe('Горит лампа')
  holdReply()
  void later.submitAssistantTurn('Горит лампа')
  const last = await openDialog()
  expect(last.turnDraft.value).toBe('Горит лампа')
  await last.submitAssistantTurn('Горит лампа')
  expect((await openDialog()).turnDraft.value).toBe('')
})

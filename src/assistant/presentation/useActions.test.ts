import { AxiosError } from 'axios'
import { beforeEach, expect, it, vi } from 'vitest'
import { computed, ref, shallowRef } from 'vue'
import { apiService } from '@/server/api/apiService'
import { claimAuthToken } from '@/server/auth/authStorage'
import { testToken } from '@/server/auth/testToken'
import { callOverlayRef } from '@/shell/root/windowEntries'
import { consumeShareDraft } from '@/shell/sharing/shareDraft'
import { useToast } from '@/shell/toasts/useToast'
import type { AssistantOptions, AssistantPlace } from '../assistant'
import { takeRequestDraft } from '../assistantRequestDraftCore'
import type { AssistantAction } from '../delivery/actionProposals'
import { useActions } from './useActions'
import type { AssistantDialogState } from './useAssistantDialog'

const ANNA = '00000000-0000-4000-8000-000000000001'
const IGOR = '00000000-0000-4000-8000-000000000002'
const CHAT = '00000000-0000-4000-8000-000000000003'
const draft = { problemType: 'battery', description: 'Сел аккумулятор', offeredPrice: 700 }
const FORM = { description: '', problemType: 'battery', availableProblemTypes: ['battery'] }

const done = vi.fn()
vi.mock('vue-router', async original => ({
  ...(await original<object>()),
  useRouter: () => ({ push: (to: unknown) => done('go', to) }),
}))
const complete = vi.fn(async () => true)

function actionsFor(place: AssistantPlace = 'profile') {
  const review = { canApply: ref(true), text: ref(' Стартер щёлкает '), offered: ref('Стартер молчит') }
  const dialog = { completeAssistantPresentation: complete, review } as unknown as AssistantDialogState
  return useActions(dialog, {
    ownerUserId: ANNA,
    place,
    caseRecord: null,
    requestDraft: shallowRef(FORM),
    openOnReady: computed(() => false),
    giveDescription: review => done('describe', review),
    giveDraft: given => done('fill', given),
  } satisfies AssistantOptions)
}

beforeEach(() => {
  vi.restoreAllMocks()
  claimAuthToken(testToken({ id: ANNA }))
  done.mockClear()
  complete.mockReset().mockResolvedValue(true)
  callOverlayRef.value = { initiateCall: (...call) => done('call', ...call) }
  useToast().clearAll()
  takeRequestDraft()
})

const callee = { full_name: 'Игорь' }
it.each<[AssistantAction, unknown[]]>([
  [{ kind: 'screen', what: 'my-requests' }, ['go', { name: 'my-requests' }]],
  [
    { kind: 'route', what: { destination: 'Светлогорск' } },
    ['go', { name: 'map', query: { navq: 'Светлогорск' } }],
  ],
  [
    { kind: 'call', what: { userId: IGOR, name: 'Игорь', video: false } },
    ['call', IGOR, 'audio', { callee }],
  ],
  [{ kind: 'call', what: { userId: IGOR, name: 'Игорь', video: true } }, ['call', IGOR, 'video', { callee }]],
  [{ kind: 'draft', what: draft }, ['go', '/create-request']],
])('carries out %o once its answer is certainly marked as seen', async (action, expected) => {
  complete.mockResolvedValueOnce(false)
  await actionsFor().act(action)
  expect(done).not.toHaveBeenCalled()
  await actionsFor().act(action)
  expect(done.mock.calls).toEqual([expected])
})

it('hands a request to the form beside it, and else to the one that opens', async () => {
  const owned = { ...draft, ownerUserId: ANNA }
  await actionsFor('request').act({ kind: 'draft', what: draft })
  expect([done.mock.calls, takeRequestDraft()]).toEqual([[['fill', owned]], null])
  await actionsFor().act({ kind: 'draft', what: draft })
  expect(takeRequestDraft()).toEqual(owned)
})

it('puts a description that was read through into the form', async () => {
  await actionsFor('request').applyRequestDescription()
  const review = { source: FORM, description: 'Стартер щёлкает', offered: 'Стартер молчит' }
  expect(done.mock.calls).toEqual([['describe', { ...review, confirmed: true, ownerUserId: ANNA }]])
})

const lost = new AxiosError('Network Error', 'ERR_NETWORK')

it.each([
  ['is sent', CHAT, [], 'success', ''],
  ['is sent the second time, as the same message', CHAT, [lost], 'success', ''],
  ['opens the chat that there isn’t yet', null, [], 'success', ''],
  ['waits in the chat when it can’t be sent', null, [lost, lost], 'error', 'Нужна помощь'],
])('a message %s', async (_, chatId, failures, outcome, left) => {
  vi.useFakeTimers()
  vi.spyOn(apiService, 'createChat').mockResolvedValue({ chatId: CHAT })
  const send = vi.spyOn(apiService, 'sendChatMessage').mockResolvedValue({})
  for (const failure of failures) send.mockRejectedValueOnce(failure)
  const what = { userId: IGOR, name: 'Игорь', chatId, text: 'Нужна помощь' }
  const sent = actionsFor().act({ kind: 'message', what })
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  await vi.advanceTimersByTimeAsync(1500)
  await sent
  vi.useRealTimers()
  expect(useToast().toasts.value).toMatchObject([
    { type: outcome, duration: left ? 0 : 5000, message: expect.stringContaining('Игорь') },
  ])
  expect(consumeShareDraft('direct', CHAT)).toBe(left)
  expect(new Set(send.mock.calls.map(call => JSON.stringify(call))).size).toBe(1)
})

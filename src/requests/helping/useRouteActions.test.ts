import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useToast } from '@/shell/toasts/useToast'
import { checkDriveEnded } from '../steps/endOfHelp'
import type { MyResponse } from './myResponsesContract'
import type { MyResponses } from './useMyResponses'
import { useRouteActions } from './useRouteActions'

const tracking = vi.hoisted(() => ({
  start: vi.fn(),
  ensureActiveRequest: vi.fn(),
  clearActiveRequest: vi.fn(),
  getActiveRequestId: vi.fn(),
  isLocationSessionReady: () => true,
  reserveActiveRequestIntent: (requestId: string) => ({ requestId }),
  reserveRestoredActiveRequestIntent: (requestId: string) => ({ requestId }),
  isActiveRequestIntentCurrent: vi.fn(),
  cancelActiveRequestIntent: vi.fn(),
}))
vi.mock('@/location/backgroundLocation', () => ({ backgroundLocation: tracking }))
const device = vi.hoisted(() => ({ isPhone: true }))
vi.mock('@/lib/isPhoneBrowser', () => ({ isPhoneBrowser: () => device.isPhone }))

const accepted = (request: object = {}) =>
  ({
    id: 'offer',
    status: 'accepted',
    help_request_id: 'request',
    helpRequest: { status: 'accepted', ...request },
  }) as MyResponse

let failure: () => string | undefined

/** A screen with one accepted response. */
function open(response = accepted()) {
  const responses = ref([response])
  const reload = vi.fn()
  const update: MyResponses['update'] = (_, change) => change(responses.value[0]!)
  const scope = effectScope()
  const actions = scope.run(() => useRouteActions({ responses, update, reload } as unknown as MyResponses))!
  failure = () => actions.failureOf(responses.value[0]!)
  const goOn = async () => {
    actions.goOn(responses.value[0]!)
    await vi.waitFor(() => expect(actions.busy.size).toBe(0))
  }
  return { responses, reload, goOn, close: () => scope.stop() }
}

const said = () => failure() ?? useToast().toasts.value.at(-1)?.message
const refused = (status: number) => Promise.reject(createHttpError(status))

beforeEach(() => {
  vi.restoreAllMocks()
  localStorage.clear()
  setActivePinia(createPinia())
  useAuthStore().$patch({ token: 'token', user: { id: 'igor' } as never })
  useToast().clearAll()
  tracking.start.mockReset().mockResolvedValue({ success: true })
  tracking.ensureActiveRequest.mockReset().mockResolvedValue({ success: true })
  tracking.clearActiveRequest.mockReset()
  tracking.cancelActiveRequestIntent.mockReset()
  tracking.getActiveRequestId.mockReset().mockReturnValue(null)
  tracking.isActiveRequestIntentCurrent.mockReset().mockReturnValue(true)
})

const started = {
  success: true,
  data: { status: 'in_progress', en_route_started_at: '2026-01-02T10:00:00.000Z' },
}

it.each([
  ['the service has started it', () => Promise.resolve(started), true, 'Заявитель уведомлён, что вы в пути!'],
  ['nobody knows', () => refused(503), true, 'Сервер временно недоступен, попробуйте позже'],
  ['the reply makes no sense', () => Promise.resolve({ success: true }), true, 'Не удалось начать маршрут'],
  ['the service has refused it', () => refused(409), false, 'Это действие уже выполнено'],
])('when %s, the position goes on or ends with it: %#', async (_, answer, goesOn, message) => {
  vi.spyOn(apiService, 'startRoute').mockImplementation(answer)
  const { goOn } = open()
  await goOn()
  expect(tracking.clearActiveRequest).toHaveBeenCalledTimes(goesOn ? 0 : 1)
  expect(said()).toBe(message)
})

it('tells the service nothing before the position is on its way', async () => {
  const startRoute = vi.spyOn(apiService, 'startRoute')
  tracking.ensureActiveRequest.mockImplementation(async () => {
    tracking.isActiveRequestIntentCurrent.mockReturnValue(false)
    return { success: false }
  })
  await open().goOn()
  expect(said()).toBe('Не удалось включить безопасную передачу геопозиции')

  // Another drive has taken its place, or nobody needs this one any more.
  useToast().clearAll()
  tracking.cancelActiveRequestIntent.mockReset()
  tracking.ensureActiveRequest.mockResolvedValue({ success: false, superseded: true })
  await open().goOn()
  expect(said()).toBeUndefined()
  expect(tracking.cancelActiveRequestIntent).toHaveBeenCalledWith({ requestId: 'request' })
  expect(startRoute).not.toHaveBeenCalled()
})

it('ends the position with the arrival, even if the screen has been left', async () => {
  let answer = (_reply: unknown) => {}
  vi.spyOn(apiService, 'reportArrival').mockReturnValue(new Promise(resolve => (answer = resolve)))
  const { responses, goOn, close } = open(accepted({ en_route: true }))
  const arrived = goOn()
  close()
  answer({ success: true })
  await arrived
  expect(tracking.clearActiveRequest).toHaveBeenCalledWith({ expectedRequestId: 'request' })
  expect(responses.value[0]!.helpRequest.notified_helper_arrived).toBeUndefined()
  expect(said()).toBeUndefined()
})

it('ends the position, too, when only the reply to the report was lost', async () => {
  const data = { id: '6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e5f', status: 'in_progress', helper_marked_done: true }
  vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({ success: true, data })
  vi.spyOn(apiService, 'reportArrival').mockImplementation(() => refused(503))
  await open(accepted({ en_route: true })).goOn()
  await vi.waitFor(() =>
    expect(tracking.clearActiveRequest).toHaveBeenCalledWith({ expectedRequestId: 'request' }),
  )
})

it.each([
  [{ status: 'accepted', en_route: false }, false],
  [{ status: 'accepted', en_route: false, updated_at: '2026-01-01T10:00:00Z' }, false],
  [{ status: 'in_progress', en_route: true }, false],
  [{ status: 'in_progress', en_route: true, en_route_started_at: '2026-01-01T10:00:00Z' }, true],
  [{ status: 'in_progress', en_route: true, notified_helper_arrived: true }, true],
  [{ status: 'in_progress', enRoute: true, notifiedHelperArrived: true }, true],
  [{ status: 'cancelled', en_route: true }, true],
])('of a request with %j nobody has to see the helper any more: %s', async (request, hasEnded) => {
  const data = { id: '6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e5f', ...request }
  vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({ success: true, data })
  expect(await checkDriveEnded(data.id)).toBe(hasEnded)
})

it('nobody has to see the helper any more once the request is deleted, and only then without a reply', async () => {
  const asking = vi.spyOn(apiService, 'getHelpRequest').mockImplementation(() => refused(404))
  expect(await checkDriveEnded('request')).toBe(true)
  asking.mockImplementation(() => refused(503))
  await expect(checkDriveEnded('request')).rejects.toThrow()
})

it.each([
  ['is renewed', 'new token', 'Заявитель уведомлён о вашем прибытии!'],
  ['has ended', null, 'Сессия истекла, войдите снова'],
])('a step whose token has run out is taken again if the sign-in %s', async (_, renewed, message) => {
  const auth = useAuthStore()
  vi.spyOn(auth, 'replaceRefusedToken').mockImplementation(async () => {
    if (renewed) auth.token = renewed
    return renewed
  })
  vi.spyOn(apiService, 'reportArrival').mockImplementation(async (_, token) =>
    token === 'new token' ? { success: true } : refused(401),
  )
  await open(accepted({ en_route: true })).goOn()
  expect(said()).toBe(message)
})

it.each([409, 503])('loads the list again after a %i: the service may be further', async status => {
  vi.spyOn(apiService, 'reportArrival').mockImplementation(() => refused(status))
  const { reload, goOn } = open(accepted({ en_route: true }))
  await goOn()
  expect(reload).toHaveBeenCalledOnce()
})

it.each([
  ['a drive', { en_route: true }, null, 1],
  ['a drive whose position is on its way', { en_route: true }, 'request', 0],
  ['a drive beside another one', { en_route: true }, 'other', 0],
  ['an arrival', { en_route: true, notified_helper_arrived: true }, null, 0],
  ['a help that is over', { en_route: true, status: 'completed' }, null, 0],
])('a list with %s resumes the position: %#', async (_, request, active, times) => {
  tracking.getActiveRequestId.mockReturnValue(active)
  const { responses } = open()
  responses.value = [accepted(request)]
  await nextTick()
  expect(tracking.ensureActiveRequest).toHaveBeenCalledTimes(times)
})

it('sends no position from a computer at home, unless the drive was begun there', async () => {
  device.isPhone = false
  onTestFinished(() => void (device.isPhone = true))
  vi.spyOn(apiService, 'startRoute').mockResolvedValue({ success: true })
  const drive = accepted({ id: 'request', en_route: true })
  const reopen = async () => {
    tracking.ensureActiveRequest.mockClear()
    open().responses.value = [drive]
    await nextTick()
  }
  await reopen()
  expect(tracking.ensureActiveRequest).not.toHaveBeenCalled()
  await open().goOn()
  await reopen()
  expect(tracking.ensureActiveRequest).toHaveBeenCalledOnce()
})

it('leaves a drive with another device alone, but not one whose steps are taken here', async () => {
  const { responses, goOn } = open()
  const load = async (request: object) => {
    responses.value = [accepted(request)]
    await nextTick()
  }
  await load({})
  await load({ en_route: true })
  expect(tracking.ensureActiveRequest).not.toHaveBeenCalled()
  vi.spyOn(apiService, 'reportArrival').mockImplementation(() => refused(409))
  await goOn()
  await load({ en_route: true })
  expect(tracking.ensureActiveRequest).toHaveBeenCalledOnce()
})

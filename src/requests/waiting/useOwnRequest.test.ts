import { effectScope, reactive } from 'vue'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { fetchResponses } from '../fetchResponses'
import type { HelpRequest } from '../helpRequest'
import { useConfirmedRequestActions } from '../steps/useConfirmedRequestActions'
import { chatOrRequestPath, ownRequestStatusText } from './ownRequest'
import { useOwnRequest } from './useOwnRequest'

vi.mock('@/server/api/apiService', () => ({
  apiService: { getMyRequests: vi.fn(), cancelHelpRequest: vi.fn() },
}))
vi.mock('../fetchResponses', () => ({ fetchResponses: vi.fn() }))
vi.mock('@/server/live/useSocketEvents', () => ({ useSocketEvents: () => {} }))

const getMyRequests = vi.mocked(apiService.getMyRequests)
const requests = (...states: string[]) =>
  states.map((status, index) => ({ id: `00000000-0000-4000-8000-00000000000${index}`, status }))

const lose = () => Promise.reject(new Error('No reply'))

beforeEach(() => setActivePinia(createPinia()))

/** Opens a screen, and gives what it knows once everything that was going to come has come. */
async function open() {
  const scope = effectScope()
  const own = scope.run(useOwnRequest)!
  await new Promise(resolve => setTimeout(resolve))
  scope.stop()
  return own.value
}

it.each([
  [['completed', 'active'], 'active', 'my-requests'],
  [['pending_acceptance'], 'pending_acceptance', 'my-requests'],
  [['a state of tomorrow'], 'a state of tomorrow', 'my-requests'],
  [['active', 'in_progress', 'accepted'], 'in_progress', 'chat'],
  [['completed', 'cancelled', 'expired'], undefined, undefined],
])('of %j it is the %s one that is waited for', async (states, status, screen) => {
  getMyRequests.mockResolvedValue({ success: true, data: requests(...states) })
  const own = await open()
  expect([own?.status, own && chatOrRequestPath(own).split(/[/?]/)[1]]).toEqual([status, screen])
})

it('is known at once on the next screen, also where nobody answers', async () => {
  getMyRequests.mockResolvedValue({ success: true, data: requests('accepted') })
  await open()
  getMyRequests.mockReturnValue(new Promise(() => {}))
  expect(await open()).toMatchObject({ status: 'accepted' })
})

it.each([
  ['has arrived', async () => ({ success: true }), 'cancelled', undefined],
  ['has arrived, though its reply was lost', lose, 'cancelled', undefined],
  ['has failed', lose, 'accepted', 'accepted'],
])('after a cancellation that %s, the next screen begins with what is left', async (_, reply, is, left) => {
  const [request] = requests('accepted')
  getMyRequests.mockResolvedValue({ success: true, data: [request] })
  await open()
  const row = reactive(request!) as HelpRequest
  const actions = effectScope().run(() =>
    useConfirmedRequestActions(
      { find: () => row, update: () => {}, reload: () => (row.status = is) },
      { cancel: { failed: () => '' } },
    ),
  )!
  vi.mocked(apiService.cancelHelpRequest).mockImplementation(reply)
  actions.open('cancel', row)
  await actions.cancel('')
  getMyRequests.mockReturnValue(new Promise(() => {}))
  expect((await open())?.status).toBe(left)
})

it('tells of the request with offers, and only of those that are still open', async () => {
  const [newer, older] = requests('active', 'active')
  getMyRequests.mockResolvedValue({ success: true, data: [newer, { ...older, responses_count: 2 }] })
  vi.mocked(fetchResponses).mockResolvedValue([{ status: 'pending' }, { status: 'rejected' }] as never)
  expect(ownRequestStatusText((await open())!)).toBe('1 отклик')
})

const setOut = { en_route: true }
const met = { ...setOut, notified_helper_arrived: true }

it.each([
  ['has set out, also when another was chosen later', {}, setOut, 'Помощник в пути'],
  ['was chosen now, though nobody has ended the help of this morning', {}, met, 'Помощник выбран'],
  ['is there, though the one of this morning has never said so', met, setOut, 'Помощник на месте'],
])('tells of the helper who %s', async (_, later, earlier, text) => {
  const [first, second] = requests('in_progress', 'in_progress')
  const data = [
    { ...first, ...earlier },
    { ...second, ...later, created_at: new Date().toISOString() },
  ]
  getMyRequests.mockResolvedValue({ success: true, data })
  expect(ownRequestStatusText((await open())!)).toBe(text)
})

it('tells of a new request before a help that was never confirmed', async () => {
  const [done, next] = requests('in_progress', 'active')
  const unconfirmed = { ...done, helper_marked_done: true, responses_count: 1 }
  getMyRequests.mockResolvedValue({ success: true, data: [unconfirmed, next] })
  expect(await open()).toMatchObject({ id: next!.id })
  getMyRequests.mockResolvedValue({ success: true, data: [unconfirmed] })
  expect(await open()).toMatchObject({ id: done!.id })

  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString()
  const forgotten = { ...done, en_route: true, en_route_started_at: hoursAgo(7) }
  getMyRequests.mockResolvedValue({ success: true, data: [forgotten, next] })
  expect(await open()).toMatchObject({ id: next!.id })
  getMyRequests.mockResolvedValue({ success: true, data: [forgotten] })
  expect(ownRequestStatusText((await open())!)).toBe('Помощник в пути · 7 часов назад')

  const later = { ...next, status: 'completed', responses_count: 1, created_at: hoursAgo(1) }
  getMyRequests.mockResolvedValue({ success: true, data: [later, forgotten] })
  expect(await open(), 'it would be taken for the help of an hour ago, and paid in its place').toBeUndefined()
})

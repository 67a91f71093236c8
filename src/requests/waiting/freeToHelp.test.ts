import { expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { checkFreeToHelp } from './freeToHelp'

const id = (end: number) => `00000000-0000-4000-8000-00000000000${end}`
const [ME, ANNA, REQUEST, OFFER] = [1, 2, 3, 4].map(id)

it.each([
  ['have been helped', 'completed', {}, true],
  ['have yet to confirm it', 'in_progress', {}, true],
  ['wait for help', 'active', {}, false],
  ['have been chosen', 'expired', {}, true],
  ['drive to somebody', 'expired', { en_route: true }, false],
  ['are there', 'expired', { en_route: true, notified_helper_arrived: true }, true],
  ['have never said that they were', 'expired', { en_route: true, en_route_started_at: '2020-01-01' }, true],
])('people who %s may be asked: %s, %o, %s', async (_, own, drive, isFree) => {
  const helpRequest = { id: REQUEST, status: 'accepted', user_id: ANNA, problem_type: 'tire', ...drive }
  const offer = { id: OFFER, helper_id: ME, status: 'accepted', help_request_id: REQUEST, helpRequest }
  vi.spyOn(apiService, 'getMyResponses').mockResolvedValue({ success: true, data: [offer] })
  vi.spyOn(apiService, 'getMyRequests').mockResolvedValue({
    success: true,
    data: [{ id: id(5), status: own, helper_marked_done: own === 'in_progress' }],
  })
  expect(await checkFreeToHelp(new AbortController())).toBe(isFree)
})

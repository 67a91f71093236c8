import { expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { fetchRequestsToSetOutFor } from './fetchRequestsToSetOutFor'

const id = (end: number) => `6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e0${end}`
const [request, igor, anna] = [id(1), id(2), id(3)]
const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString()

const offer = { id: id(4), status: 'accepted', helper_id: igor, created_at: hoursAgo(23) }
const chosen = { id: request, status: 'accepted', helper_id: igor, problem_type: 'tire' }

it.each([
  ['waits', {}, {}, true],
  ['waits, told in other words', { created_at: null }, { helper_id: null, enRoute: false }, true],
  ['sees them come', {}, { status: 'in_progress', enRoute: true }, false],
  ['has them there', {}, { notified_helper_arrived: true }, false],
  ['needs nobody any more', {}, { status: 'cancelled' }, false],
  ['looks for somebody again', {}, { status: 'active' }, false],
  ['has another helper', {}, { helper_id: anna }, false],
  ['has yet to choose', { status: 'pending' }, {}, false],
  ['was forgotten long ago', { created_at: hoursAgo(25) }, {}, false],
])('a requester who %s is told of: %#', async (_, ofOffer, ofRequest, isAwaiting) => {
  const data = [{ id: 'broken' }, { ...offer, ...ofOffer, help_request: { ...chosen, ...ofRequest } }]
  vi.spyOn(apiService, 'getMyResponses').mockResolvedValue({ success: true, data })
  const found = await fetchRequestsToSetOutFor(new AbortController())
  expect(found.map(({ id }) => id)).toEqual(isAwaiting ? [request] : [])
})

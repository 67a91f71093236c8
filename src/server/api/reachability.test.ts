import { beforeEach, expect, it, vi } from 'vitest'
import { canReachApi, shouldQueueOffline } from './reachability'

const get = vi.hoisted(() => vi.fn())
vi.mock('./client', () => ({ client: { get } }))

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  get.mockReset().mockResolvedValue({ status: 'OK', version: '1.0.0' })
})

it.each([
  [{ status: 'OK', version: '1.0.0', service: 'kivrel-api' }, true],
  [{ status: 'OK', version: '1.0.0', service: null }, true],
  [{ status: 'OK', version: ' ' }, false],
  [{ status: 'OK', version: '1.0.0', service: 'hotel' }, false],
  ['<html>Please sign in to our network</html>', false],
  [null, false],
])('knows the service by its answer: %j', async (answer, reached) => {
  get.mockResolvedValue(answer)
  expect(await canReachApi()).toBe(reached)
})

const lost = { code: 'ERR_NETWORK' }

it.each([
  ['a lost request while the service is away', lost, true, false, true],
  ['a lost request while the service answers', lost, true, true, false],
  ['anything on a device without network', null, false, false, true],
  ['a refused request', { response: { status: 500 } }, true, false, false],
  ['what must not be repeated', { ...lost, retryable: false }, false, false, false],
])('decides whether to keep for later: %s', async (_, error, online, reachable, later) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online)
  if (!reachable) get.mockRejectedValue(new Error('away'))
  expect(await shouldQueueOffline(error)).toBe(later)
})

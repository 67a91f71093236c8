import { beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { buildLocationPayload } from '@/server/locationUpdate'
import { isServerOrTransportError, sendLocationUpdate } from './sendLocationUpdate'

const client = vi.hoisted(() => ({ post: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: { client } }))
const wsService = vi.hoisted(() => ({ socket: { connected: true }, emitWithAck: vi.fn() }))
vi.mock('@/server/live/wsService', () => ({ wsService }))

const payload = buildLocationPayload({ lat: 54.7, lon: 20.5 })
const sending = { payload, shouldFallback: isServerOrTransportError }
const carried = { apiSuccess: false, wsFallbackAttempted: true, wsFallbackSucceeded: true }
const withStatus = (status: number) => Object.assign(new Error(), { response: { status } })

beforeEach(() => {
  wsService.socket.connected = true
  wsService.emitWithAck.mockReset()
})

it('sends a position by request', async () => {
  client.post.mockResolvedValue({ success: true })
  expect(await sendLocationUpdate(sending)).toEqual({
    ...{ apiSuccess: true, wsFallbackAttempted: false, wsFallbackSucceeded: false },
    response: { success: true },
  })
  expect(client.post.mock.lastCall!.slice(0, 2)).toEqual(['/location/update', payload])
  expect(wsService.emitWithAck).not.toHaveBeenCalled()
})

it.each([
  ['without network', new Error('Network Error')],
  ['when the service has failed', withStatus(502)],
])('takes the live connection %s', async (_, apiError) => {
  client.post.mockRejectedValue(apiError)
  expect(await sendLocationUpdate(sending)).toEqual({ ...carried, apiError })
  expect(wsService.emitWithAck.mock.lastCall!.slice(0, 2)).toEqual(['location:update', payload])

  const wsError = codedError('WS_ACK_TIMEOUT')
  wsService.emitWithAck.mockRejectedValue(wsError)
  const lost = { ...carried, wsFallbackSucceeded: false, apiError }
  expect(await sendLocationUpdate(sending)).toEqual({ ...lost, wsError })

  wsService.socket.connected = false
  const { wsError: notConnected } = (await sendLocationUpdate(sending)) as { wsError: Error }
  expect(notConnected.message).toBe('Location WebSocket fallback is not connected')
})

it('takes no refusal for a position that has arrived', async () => {
  client.post.mockResolvedValue({ success: false })
  await expect(sendLocationUpdate(sending)).rejects.toThrow('REFUSED')
})

it.each([
  ['refused', withStatus(422)],
  ['cancelled by a change of sign-in', codedError('ERR_CANCELED')],
])('gives up a position that was %s', async (_, error) => {
  client.post.mockRejectedValue(error)
  await expect(sendLocationUpdate(sending)).rejects.toBe(error)
  expect(wsService.emitWithAck).not.toHaveBeenCalled()
})

import { beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { wsService } from '@/server/live/wsService'
import { callForTest } from '../connection/testCall'
import { sendMediaChange } from './sendMediaChange'

type Change = Record<'mediaRevision', number> & Record<'operationId' | 'action', string>
const emitWithAck = vi.fn<typeof wsService.emitWithAck>()
const acknowledge =
  (reply = {}) =>
  async (_: string, change: unknown) => {
    const { mediaRevision, operationId, action } = change as Change
    return {
      success: true as const,
      mediaRevision,
      operationId,
      authoritativeAction: action,
      callType: 'video',
      ...reply,
    }
  }

const enable = () => sendMediaChange(callForTest().call, 'video_enabled', { requireAck: true })
beforeEach(() => {
  vi.spyOn(wsService, 'emitWithAck').mockImplementation(emitWithAck)
  emitWithAck.mockReset()
})

it('counts on from where the service is, once', async () => {
  const ahead = Date.now() + 60_000
  const clash = codedError('MEDIA_REVISION_CONFLICT', '', { details: { mediaRevision: ahead } })
  emitWithAck.mockRejectedValueOnce(clash).mockImplementationOnce(acknowledge())
  await expect(enable()).resolves.toMatchObject({ mediaRevision: ahead + 1 })

  emitWithAck.mockRejectedValue(clash)
  await expect(enable()).rejects.toBe(clash)
  expect(emitWithAck).toHaveBeenCalledTimes(4)
})

it.each([
  ['still has a call by voice', { callType: 'audio' }, 'MEDIA_CHANGE_NOT_PERSISTED'],
  ['answers something else', { operationId: 'another-one' }, 'MEDIA_REVISION_ACK_MISMATCH'],
  ['has a newer one', { stale: true, mediaRevision: null }, 'MEDIA_REVISION_STALE'],
])('fails when the service %s', async (_, reply, code) => {
  emitWithAck.mockImplementation(acknowledge(reply))
  await expect(enable()).rejects.toMatchObject({ code })
})

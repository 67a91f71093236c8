import { expect, it } from 'vitest'
import { callForTest } from '../connection/testCall'
import { handleRemoteMediaChange } from './remoteVideo'

it('shows the other’s picture from the moment they turn it on, and by the newest word of it', () => {
  const { call, state } = callForTest()
  state.remoteStream = { getVideoTracks: () => [{ readyState: 'live' }] } as unknown as MediaStream
  const hear = (action: string, number = {}) => {
    handleRemoteMediaChange(call, { callId: '1', from: 'igor', action, ...number })
    return [state.callType, state.remoteVideoAvailable]
  }
  // Older applications don't number their changes.
  expect(hear('video_enabled')).toEqual(['video', true])
  expect(hear('video_disabled', { mediaRevision: 2, operationId: 'operation-2' })).toEqual(['video', false])
  expect(hear('video_enabled', { mediaRevision: 1, operationId: 'operation-1' })).toEqual(['video', false])
  expect(hear('video_enabled')).toEqual(['video', false])
})

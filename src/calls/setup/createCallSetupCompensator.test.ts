import { beforeEach, expect, it, vi } from 'vitest'
import { createCallSetupCompensator } from './createCallSetupCompensator'

const endBackendCall = vi.fn()
const onError = vi.fn()
beforeEach(() => void vi.resetAllMocks())

it('ends a call on the service once, and only one that the service knows', async () => {
  const setup = createCallSetupCompensator({ endBackendCall })
  await expect(setup.compensate('ended')).resolves.toBe(false)
  expect(setup.establish('1')).toBe(true)
  await expect(Promise.all([setup.compensate('ended'), setup.compensate()])).resolves.toEqual([true, true])
  expect(endBackendCall).toHaveBeenCalledExactlyOnceWith('1', 'ended')
  expect(setup.establish('2')).toBe(false)
})

it('says that the service could not be told', async () => {
  const failure = new Error('Lost')
  endBackendCall.mockRejectedValue(failure)
  const setup = createCallSetupCompensator({ callId: '1', backendEstablished: true, endBackendCall, onError })
  await expect(setup.compensate()).resolves.toBe(false)
  expect(onError).toHaveBeenCalledExactlyOnceWith(failure)
})

it('leaves a completed setup alone', async () => {
  const setup = createCallSetupCompensator({ callId: '1', backendEstablished: true, endBackendCall })
  expect(setup.complete()).toBe(true)
  await expect(setup.compensate()).resolves.toBe(false)
  expect(endBackendCall).not.toHaveBeenCalled()
})

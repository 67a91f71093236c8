import { expect, it, vi } from 'vitest'
import { fenceEndedSessionPush } from './endedSessionPushFence'

const failing = () => Promise.reject(new Error('no answer'))

it.each([
  ['fenced', {}],
  ['unavailable', { isAvailable: () => false }],
  ['unreadable', { getInstallation: failing }],
  ['refused', { deactivateInstallation: async () => ({ deactivated: false }) }],
  ['failed', { deactivateInstallation: failing }],
])('says: %s', async (reason, given) => {
  const bridge = {
    isAvailable: () => true,
    getInstallation: async () => ({ registrationDesired: true }),
    deactivateInstallation: async () => ({ deactivated: true }),
    ...given,
  }
  expect(await fenceEndedSessionPush({ bridge })).toEqual({ fenced: reason === 'fenced', reason })
})

it.each([
  ['not-registered', { registrationDesired: false }, true],
  ['superseded', { registrationDesired: true }, false],
])('leaves the phone alone: %s', async (reason, installation, isCurrent) => {
  const deactivateInstallation = vi.fn()
  const bridge = {
    isAvailable: () => true,
    getInstallation: async () => installation,
    deactivateInstallation,
  }
  const outcome = await fenceEndedSessionPush({ bridge, isCurrent: () => isCurrent })
  expect(outcome).toEqual({ fenced: false, reason })
  expect(deactivateInstallation).not.toHaveBeenCalled()
})

import { expect, it } from 'vitest'
import { deletionStateKey, deliveryStateKey, vkAuthorizationHintKey } from './deliveryWords'

it('speaks of a delivery until it is over, and of every deletion', () => {
  const states = ['dispatching', 'blocked', 'sent', 'cancelled', 'constructor']
  expect(states.map(deliveryStateKey)).toEqual(['delivery.sending', 'delivery.review', ...Array(3)])
  expect(deletionStateKey('constructor')).toBe('deletion.review')
})

const scopes = ['wall', 'video', 'photos']
it.each([
  [undefined, 'vkAuthorizationUnknown'],
  [{ mode: 'token', connected: true }, 'vkAuthorizationUnknown'],
  [{ mode: 'oauth', connected: true, needsReauth: true, scopes }, 'vkReauthorizationRequired'],
  [{ mode: 'oauth', connected: false, scopes }, 'vkUserAuthorizationRequired'],
  [{ mode: 'environment', connected: true }, 'vkMediaUnverified'],
  [{ mode: 'oauth', connected: true, scopes }, 'vkMediaUnverified'],
  [{ mode: 'oauth', connected: true, scopes: ['wall', 'video'] }, 'vkPermissionsMissing'],
])('says of VK with %j: %s', (authorization, key) => {
  expect(vkAuthorizationHintKey(authorization && { needsReauth: false, ...authorization })).toBe(
    `connections.${key}`,
  )
})

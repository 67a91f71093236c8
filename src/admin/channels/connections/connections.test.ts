import { expect, it } from 'vitest'
import { instagramProvider } from './instagramProvider'
import { vkProvider } from './vkProvider'

const instagram = {
  success: true,
  configured: true,
  connected: true,
  needsReauth: false,
  profileVerified: true,
  scopesVerified: true,
  expiresAt: Date.now() + 60_000,
  scopes: ['instagram_business_basic', 'instagram_business_content_publish'],
  username: 'KIVREL',
  accountType: 'BUSINESS',
}
const vk = {
  success: true,
  mode: 'oauth',
  configured: true,
  connected: true,
  needsReauth: false,
  expiresAt: 1,
  scopes: ['wall'],
  requestedScopes: ['wall', 'photos'],
}
const none = { connected: false, expiresAt: null, scopes: [], username: null, accountType: null }

it.each([
  ['the project’s account', instagramProvider, instagram, true],
  ['none', instagramProvider, { ...instagram, ...none, profileVerified: false }, true],
  ['somebody else’s', instagramProvider, { ...instagram, username: 'kivrel2' }, false],
  ['a private one', instagramProvider, { ...instagram, accountType: 'PERSONAL' }, false],
  ['one that has run out', instagramProvider, { ...instagram, expiresAt: Date.now() - 1 }, false],
  [
    'one that may not publish',
    instagramProvider,
    { ...instagram, scopes: ['instagram_business_basic'] },
    false,
  ],
  ['an account at VK', vkProvider, vk, true],
  ['one that needs to be confirmed', vkProvider, { ...vk, needsReauth: true }, false],
  ['one without an end', vkProvider, { ...vk, expiresAt: null }, false],
  [
    'a key from the settings of the service',
    vkProvider,
    { ...vk, mode: 'environment', configured: false, expiresAt: null },
    true,
  ],
])('a connection is shown only when it can be true: %s', (_, account, reply, isTrue) => {
  const read = () => account.parse(reply)
  if (isTrue) expect(read()).toMatchObject({ connected: reply.connected, scopes: reply.scopes })
  else expect(read).toThrow(/OAUTH_INVALID_RESPONSE/)
})

import { afterEach, expect, it } from 'vitest'
import { parseAuthorizeReply, parseCallback, takeStoredCallback } from './channelSignIn'
import { instagramProvider } from './instagramProvider'
import { vkProvider } from './vkProvider'

const state = 's'.repeat(43)
const here = location.origin
const codeOf = (check: () => unknown) => {
  try {
    return void check()
  } catch (error) {
    return (error as { code?: string }).code
  }
}
afterEach(() => sessionStorage.clear())

const parameters = {
  instagram: {
    client_id: '12345',
    redirect_uri: `${here}/instagram-auth-callback`,
    response_type: 'code',
    scope: 'instagram_business_content_publish,instagram_business_basic',
    state,
  },
  vk: {
    redirect_uri: `${here}/vk-auth-callback`,
    code_challenge: 'c'.repeat(43),
    code_challenge_method: 's256',
    state,
  },
}
const addressOf = (account: typeof vkProvider, changes: Record<string, string> = {}, more = '') =>
  `${account.signIn.page}?${new URLSearchParams({ ...parameters[account.name], ...changes })}${more}`

it.each([
  ['the address of Instagram', instagramProvider, {}, undefined],
  ['that of VK', vkProvider, {}, undefined],
  ['that of VK with more to say', vkProvider, { auth_url: addressOf(vkProvider, { lang: 'ru' }) }, undefined],
  ['ten minutes', vkProvider, { expires_in: 600 }, undefined],
  ['a longer time', instagramProvider, { expires_in: 601 }, 'INVALID_RESPONSE'],
  ['another state', vkProvider, { state: 'x'.repeat(43) }, 'INVALID_RESPONSE'],
  ['no address', instagramProvider, { auth_url: 'instagram' }, 'INVALID_RESPONSE'],
  [
    'another site',
    vkProvider,
    { auth_url: addressOf(vkProvider).replace(/\/\/[^/]+/, '//another.invalid') },
    'INVALID_RESPONSE',
  ],
  [
    'a name in front of the site',
    vkProvider,
    { auth_url: addressOf(vkProvider).replace('//', '//vk@') },
    'INVALID_RESPONSE',
  ],
  [
    'another page',
    instagramProvider,
    { auth_url: addressOf(instagramProvider).replace('/oauth', '') },
    'INVALID_RESPONSE',
  ],
  [
    'a place on the page',
    instagramProvider,
    { auth_url: addressOf(instagramProvider, {}, '#a') },
    'INVALID_RESPONSE',
  ],
  [
    'a sixth parameter',
    instagramProvider,
    { auth_url: addressOf(instagramProvider, { lang: 'ru' }) },
    'INVALID_RESPONSE',
  ],
  [
    'a repeated one',
    instagramProvider,
    { auth_url: addressOf(instagramProvider, {}, `&state=${state}`) },
    'INVALID_RESPONSE',
  ],
  [
    'more rights',
    instagramProvider,
    { auth_url: addressOf(instagramProvider, { scope: `${parameters.instagram.scope},ads` }) },
    'INVALID_RESPONSE',
  ],
  [
    'an open key',
    vkProvider,
    { auth_url: addressOf(vkProvider, { code_challenge_method: 'plain' }) },
    'INVALID_RESPONSE',
  ],
  [
    'a way back to another site',
    vkProvider,
    { auth_url: addressOf(vkProvider, { redirect_uri: 'https://kivrel.example/vk-auth-callback' }) },
    'WEB_REQUIRED',
  ],
  [
    'a way back with a query',
    instagramProvider,
    { auth_url: addressOf(instagramProvider, { redirect_uri: `${here}/instagram-auth-callback?a` }) },
    'WEB_REQUIRED',
  ],
] as const)('people leave for the channel only if it is the channel: %s', (_, account, changes, reason) => {
  const reply = { auth_url: addressOf(account), state, expires_in: 60, ...changes }
  const code = reason && `${account.name.toUpperCase()}_OAUTH_${reason}`
  expect(codeOf(() => parseAuthorizeReply(account, reply))).toBe(code)
})

const answer = { code: 'abc', state }
const later = () => Date.now() + 60_000

it.each([
  ['the answer', instagramProvider, answer, { state }, undefined],
  ['that of VK', vkProvider, { ...answer, device_id: 'd' }, { state }, undefined],
  ['one without the device', vkProvider, answer, { state }, 'INVALID_CALLBACK'],
  ['one that nobody waits for', vkProvider, { ...answer, device_id: 'd' }, null, 'INVALID_CALLBACK'],
  ['one for another sign-in', instagramProvider, answer, { state: 'x'.repeat(43) }, 'INVALID_CALLBACK'],
  ['a late one', instagramProvider, answer, { state, expiresAt: 1 }, 'INVALID_CALLBACK'],
  ['a code with a blank', instagramProvider, { code: 'a b', state }, { state }, 'INVALID_CALLBACK'],
  ['the longest code', instagramProvider, { code: 'a'.repeat(8192), state }, { state }, undefined],
  ['a longer one', instagramProvider, { code: 'a'.repeat(8193), state }, { state }, 'INVALID_CALLBACK'],
  ['a refusal', instagramProvider, { error: 'INSTAGRAM_OAUTH_ACCESS_DENIED' }, { state }, 'ACCESS_DENIED'],
  [
    'a refusal by VK',
    vkProvider,
    { ...answer, device_id: 'd', error: 'access_denied' },
    { state },
    'INVALID_CALLBACK',
  ],
  ['no answer at all', instagramProvider, '{', { state }, 'INVALID_CALLBACK'],
] as const)(
  'who comes back brings one answer, which counts once: %s',
  (_, account, given, pending, reason) => {
    const write = (record: string, value: unknown) =>
      sessionStorage.setItem(
        `kivrel:${account.name}:${record}`,
        typeof value === 'string' ? value : JSON.stringify(value),
      )
    write('callback', given)
    if (pending) write('pending', { expiresAt: later(), ...pending })

    const taken = takeStoredCallback(account)!
    expect(sessionStorage).toHaveLength(0)
    expect(takeStoredCallback(account)).toBeNull()
    const code = reason && `${account.name.toUpperCase()}_OAUTH_${reason}`
    expect(codeOf(() => expect(parseCallback(account, taken)).toEqual(given))).toBe(code)
  },
)

import { afterEach, expect, it } from 'vitest'
import { checkAuthorizeReply, checkCallback, takeCallback } from './channelSignIn'
import { instagramAccount } from './instagramAccount'
import { vkAccount } from './vkAccount'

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
const addressOf = (account: typeof vkAccount, changes: Record<string, string> = {}, more = '') =>
  `${account.signIn.page}?${new URLSearchParams({ ...parameters[account.name], ...changes })}${more}`

it.each([
  ['the address of Instagram', instagramAccount, {}, undefined],
  ['that of VK', vkAccount, {}, undefined],
  ['that of VK with more to say', vkAccount, { auth_url: addressOf(vkAccount, { lang: 'ru' }) }, undefined],
  ['ten minutes', vkAccount, { expires_in: 600 }, undefined],
  ['a longer time', instagramAccount, { expires_in: 601 }, 'INVALID_RESPONSE'],
  ['another state', vkAccount, { state: 'x'.repeat(43) }, 'INVALID_RESPONSE'],
  ['no address', instagramAccount, { auth_url: 'instagram' }, 'INVALID_RESPONSE'],
  [
    'another site',
    vkAccount,
    { auth_url: addressOf(vkAccount).replace(/\/\/[^/]+/, '//another.invalid') },
    'INVALID_RESPONSE',
  ],
  [
    'a name in front of the site',
    vkAccount,
    { auth_url: addressOf(vkAccount).replace('//', '//vk@') },
    'INVALID_RESPONSE',
  ],
  [
    'another page',
    instagramAccount,
    { auth_url: addressOf(instagramAccount).replace('/oauth', '') },
    'INVALID_RESPONSE',
  ],
  [
    'a place on the page',
    instagramAccount,
    { auth_url: addressOf(instagramAccount, {}, '#a') },
    'INVALID_RESPONSE',
  ],
  [
    'a sixth parameter',
    instagramAccount,
    { auth_url: addressOf(instagramAccount, { lang: 'ru' }) },
    'INVALID_RESPONSE',
  ],
  [
    'a repeated one',
    instagramAccount,
    { auth_url: addressOf(instagramAccount, {}, `&state=${state}`) },
    'INVALID_RESPONSE',
  ],
  [
    'more rights',
    instagramAccount,
    { auth_url: addressOf(instagramAccount, { scope: `${parameters.instagram.scope},ads` }) },
    'INVALID_RESPONSE',
  ],
  [
    'an open key',
    vkAccount,
    { auth_url: addressOf(vkAccount, { code_challenge_method: 'plain' }) },
    'INVALID_RESPONSE',
  ],
  [
    'a way back to another site',
    vkAccount,
    { auth_url: addressOf(vkAccount, { redirect_uri: 'https://kivrel.example/vk-auth-callback' }) },
    'WEB_REQUIRED',
  ],
  [
    'a way back with a query',
    instagramAccount,
    { auth_url: addressOf(instagramAccount, { redirect_uri: `${here}/instagram-auth-callback?a` }) },
    'WEB_REQUIRED',
  ],
] as const)('people leave for the channel only if it is the channel: %s', (_, account, changes, reason) => {
  const reply = { auth_url: addressOf(account), state, expires_in: 60, ...changes }
  const code = reason && `${account.name.toUpperCase()}_OAUTH_${reason}`
  expect(codeOf(() => checkAuthorizeReply(account, reply))).toBe(code)
})

const answer = { code: 'abc', state }
const later = () => Date.now() + 60_000

it.each([
  ['the answer', instagramAccount, answer, { state }, undefined],
  ['that of VK', vkAccount, { ...answer, device_id: 'd' }, { state }, undefined],
  ['one without the device', vkAccount, answer, { state }, 'INVALID_CALLBACK'],
  ['one that nobody waits for', vkAccount, { ...answer, device_id: 'd' }, null, 'INVALID_CALLBACK'],
  ['one for another sign-in', instagramAccount, answer, { state: 'x'.repeat(43) }, 'INVALID_CALLBACK'],
  ['a late one', instagramAccount, answer, { state, expiresAt: 1 }, 'INVALID_CALLBACK'],
  ['a code with a blank', instagramAccount, { code: 'a b', state }, { state }, 'INVALID_CALLBACK'],
  ['the longest code', instagramAccount, { code: 'a'.repeat(8192), state }, { state }, undefined],
  ['a longer one', instagramAccount, { code: 'a'.repeat(8193), state }, { state }, 'INVALID_CALLBACK'],
  ['a refusal', instagramAccount, { error: 'INSTAGRAM_OAUTH_ACCESS_DENIED' }, { state }, 'ACCESS_DENIED'],
  [
    'a refusal by VK',
    vkAccount,
    { ...answer, device_id: 'd', error: 'access_denied' },
    { state },
    'INVALID_CALLBACK',
  ],
  ['no answer at all', instagramAccount, '{', { state }, 'INVALID_CALLBACK'],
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

    const taken = takeCallback(account)!
    expect(sessionStorage).toHaveLength(0)
    expect(takeCallback(account)).toBeNull()
    const code = reason && `${account.name.toUpperCase()}_OAUTH_${reason}`
    expect(codeOf(() => expect(checkCallback(account, taken)).toEqual(given))).toBe(code)
  },
)

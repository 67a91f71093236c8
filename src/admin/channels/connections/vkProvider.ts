import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { settings } from '@/settings'
import { base64UrlToken, commonCallbackFields, textWithoutSpaces } from './channelSignIn'
import type { OAuthProvider } from './oauthProvider'
import t from './vkTexts'

const scopes = v.pipe(v.array(v.pipe(v.string(), v.regex(/^[a-z_]{1,50}$/))), v.maxLength(32))

const VkConnection = defineContract(
  'VK_OAUTH_INVALID_RESPONSE',
  v.pipe(
    object({
      mode: v.picklist(['oauth', 'environment']),
      configured: v.boolean(),
      connected: v.boolean(),
      needsReauth: v.boolean(),
      expiresAt: v.nullable(v.pipe(v.number(), v.safeInteger(), v.minValue(1))),
      scopes,
      requestedScopes: scopes,
    }),
    v.check(({ connected, needsReauth }) => !connected || !needsReauth),
    v.check(
      ({ mode, connected, configured, expiresAt }) =>
        mode === 'environment' || !connected || (configured && expiresAt !== null),
    ),
  ),
)

export const vkProvider: OAuthProvider = {
  name: 'vk',
  t,
  seconds: 20,
  parse: VkConnection.read,
  ownState: ({ mode, connected }) => (mode === 'environment' && connected ? t('environment') : undefined),
  signIn: {
    page: `${settings.hosts.vkSignIn || location.origin}/authorize`,
    accepts: parameters =>
      parameters.get('code_challenge_method') === 's256' &&
      v.is(base64UrlToken, parameters.get('code_challenge')),
    callback: v.object({ ...commonCallbackFields, device_id: textWithoutSpaces(1024) }),
  },
}

import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { settings } from '@/settings'
import { commonCallbackFields } from './channelSignIn'
import t from './instagramTexts'
import type { OAuthProvider } from './oauthProvider'

const INSTAGRAM_REQUIRED_SCOPES = ['instagram_business_basic', 'instagram_business_content_publish']

const Disconnected = object({
  connected: v.literal(false),
  configured: v.boolean(),
  needsReauth: v.boolean(),
  profileVerified: v.boolean(),
  scopesVerified: v.boolean(),
  expiresAt: v.nullable(v.pipe(v.number(), v.safeInteger(), v.minValue(1))),
  scopes: v.pipe(v.array(v.pipe(v.string(), v.regex(/^[a-z_]{1,80}$/))), v.maxLength(20)),
})
/** Nothing may go out through an account that isn’t the project’s own. */
const Connected = object({
  ...Disconnected.entries,
  connected: v.literal(true),
  configured: v.literal(true),
  needsReauth: v.literal(false),
  profileVerified: v.literal(true),
  scopesVerified: v.literal(true),
  expiresAt: v.pipe(
    v.number(),
    v.safeInteger(),
    v.check(time => time > Date.now()),
  ),
  scopes: v.pipe(
    Disconnected.entries.scopes,
    v.check(scopes => INSTAGRAM_REQUIRED_SCOPES.every(scope => scopes.includes(scope))),
  ),
  username: v.pipe(v.string(), v.toLowerCase(), v.literal(settings.instagramAccount.toLowerCase())),
  accountType: v.picklist(['BUSINESS', 'MEDIA_CREATOR']),
})
const InstagramConnection = defineContract(
  'INSTAGRAM_OAUTH_INVALID_RESPONSE',
  v.union([Disconnected, Connected]),
)

const PARAMETERS = ['client_id', 'redirect_uri', 'response_type', 'scope', 'state']

export const instagramProvider: OAuthProvider = {
  name: 'instagram',
  t,
  seconds: 60,
  parse: InstagramConnection.read,
  ownReasons: {
    ACCOUNT_MISMATCH: () => t('error.account'),
    ACCESS_DENIED: () => t('error.denied'),
  },
  signIn: {
    page: `${settings.hosts.instagram || location.origin}/oauth/authorize`,
    accepts: parameters =>
      [...parameters.keys()].sort().join() === PARAMETERS.join() &&
      /^[1-9]\d{0,24}$/.test(parameters.get('client_id')!) &&
      parameters.get('response_type') === 'code' &&
      parameters.get('scope')!.split(',').sort().join() === INSTAGRAM_REQUIRED_SCOPES.join(),
    callback: v.object(commonCallbackFields),
  },
}

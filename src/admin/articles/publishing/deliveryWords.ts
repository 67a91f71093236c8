import type { ArticleConnections } from '../adminArticle'
import t from './publishingTexts'

type TextKey = Parameters<typeof t>[0]

const deliveryStates = new Map<string, TextKey>([
  ['pending', 'delivery.pending'],
  ['preparing', 'delivery.sending'],
  ['dispatching', 'delivery.sending'],
  ['retryable', 'delivery.retry'],
  ['uncertain', 'delivery.review'],
  ['blocked', 'delivery.review'],
])
/** What to say of an article on its way to a channel; nothing once it is there, or not meant to go any more. */
export const deliveryStateKey = (state: unknown) => deliveryStates.get(String(state))

/** The channel has the article, and hasn't said yet what becomes of it. */
export const isUnderWay = (state: unknown) => ['pending', 'preparing', 'dispatching'].includes(String(state))

const deletionStates = new Map<string, TextKey>([
  ['complete', 'deletion.complete'],
  ['pending', 'deletion.pending'],
  ['retryable', 'deletion.retry'],
  ['working', 'deletion.working'],
])
/** How far a channel has come with removing an article; whatever isn't known has to be looked at. */
export const deletionStateKey = (state: string) => deletionStates.get(state) ?? 'deletion.review'

export function channelLabel(channel: string): string {
  if (channel === 'instagram') return 'Instagram'
  return t(channel === 'telegram' || channel === 'max' ? `connections.${channel}` : 'connections.vk')
}

/** Names a channel that hasn't confirmed an article, and says how far sending it has come. */
export const undeliveredText = (channel: string, state: unknown) =>
  t('outcome.channelFailure', {
    channel: channelLabel(channel),
    error: t(deliveryStateKey(state) ?? 'common.unknown'),
  })

/** What VK lacks for photos, videos and polls, as far as anybody knows. */
export function vkAuthorizationHintKey(
  authorization: NonNullable<ArticleConnections['vk']>['userAuthorization'],
) {
  const { mode, connected, needsReauth, scopes } = authorization ?? {}
  if (mode !== 'oauth' && mode !== 'environment') return 'connections.vkAuthorizationUnknown'
  if (needsReauth) return 'connections.vkReauthorizationRequired'
  if (!connected) return 'connections.vkUserAuthorizationRequired'
  const isAllowed =
    mode === 'environment' || ['photos', 'video', 'wall'].every(scope => scopes?.includes(scope))
  return isAllowed ? 'connections.vkMediaUnverified' : 'connections.vkPermissionsMissing'
}

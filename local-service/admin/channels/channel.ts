import type { State } from '../../state'

export type ChannelName = 'telegram' | 'vk' | 'max' | 'instagram'

export interface Delivery {
  state:
    'pending' | 'preparing' | 'dispatching' | 'sent' | 'retryable' | 'uncertain' | 'blocked' | 'cancelled'
  requires_review: boolean
  last_error: string | null
}

export interface Channel {
  id: ChannelName
  connected: boolean
  /** What becomes of the next publications: accepted, refused, still on their way, or nobody knows. */
  outcome: 'sent' | 'retryable' | 'pending' | 'uncertain'
  /** The articles that it has got, once for each post. */
  posts: number[]
  /** VK only: an administrator has connected their own account, without which it takes no photos and films. */
  hasAccount?: boolean
}

/** What the accounts that administrators connect allow. */
export const channelScopes = {
  instagram: ['instagram_business_basic', 'instagram_business_content_publish'],
  vk: ['wall', 'photos', 'video'],
}

/** Somebody has left to sign in at a channel: what it will answer, and how long that counts. */
export interface ChannelSignIn {
  account: 'instagram' | 'vk'
  code: string
  until: number
}

/** Telegram, VK and MAX are ready to publish; nobody has signed in to Instagram yet. */
export function plantChannels(state: State) {
  for (const id of ['telegram', 'vk', 'max', 'instagram'] as const) {
    state.channels.set(id, { id, connected: id !== 'instagram', outcome: 'sent', posts: [] })
  }
}

/** What operators are told of the channels. */
export function connectionsOf({ channels, articles, config }: State) {
  const isConnected = (name: ChannelName) => channels.get(name)?.connected ?? false
  const connected = { telegram: isConnected('telegram'), vk: isConnected('vk'), max: isConnected('max') }
  const hasVkAccount = channels.get('vk')?.hasAccount ?? false
  const published = [...articles.values()].filter(({ status }) => status === 'published')
  return {
    telegram: {
      connected: connected.telegram,
      bot: { username: 'KivrelNewsBot' },
      channel: {
        title: 'Kivrel: новости',
        botPermissions: {
          canPostMessages: connected.telegram,
          canEditChannelMessages: connected.telegram,
          canPinMessages: false,
          canDeleteMessages: connected.telegram,
        },
      },
    },
    vk: {
      connected: connected.vk,
      group: { name: 'Kivrel, взаимопомощь на дороге' },
      userAuthorization: {
        mode: 'oauth',
        connected: hasVkAccount,
        needsReauth: false,
        scopes: hasVkAccount ? channelScopes.vk : [],
      },
    },
    max: {
      configured: connected.max,
      connected: connected.max,
      enabled: config.maxPublicationEnabled,
      dailyLimit: config.maxPublicationDailyLimit,
      bot: { name: 'Kivrel Новости' },
      channel: { title: 'Kivrel', participants: 1204 },
      channelUrl: 'https://max.invalid/kivrel',
      canWrite: connected.max,
      canEdit: connected.max,
      canPin: false,
    },
    website: { connected: true, publishedCount: published.length },
  }
}

import type instagramTexts from './instagramTexts'
import type vkTexts from './vkTexts'
import type { GenericSchema } from 'valibot'

/** Whether an account is connected, and what the service may do in its name. */
export interface Connection {
  configured: boolean
  connected: boolean
  needsReauth: boolean
  scopes: string[]
  /** VK only: an account connected here, or a key from the settings of the service. */
  mode?: 'oauth' | 'environment'
}

/** A channel at which administrators sign in to connect an account: all in which one differs from another. */
export interface OAuthProvider {
  name: 'instagram' | 'vk'
  t: typeof instagramTexts | typeof vkTexts
  /** How long one step may take; the service has to ask the channel. */
  seconds: number
  parse(reply: unknown): Connection
  /** What is said of a connection that only this channel can have. */
  ownState?(connection: Connection): string | undefined
  /** What is said of failures that only this channel has, by code. */
  ownReasons?: Record<string, () => string>
  signIn: {
    /** The page where the channel asks people, without its parameters. */
    page: string
    accepts(parameters: URLSearchParams): boolean
    /** What the channel answers. */
    callback: GenericSchema<unknown, { state: string }>
  }
}

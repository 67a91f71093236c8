import type { FastifyInstance } from 'fastify'
import type { Notify } from './accounts/notify'
import type { Relay } from './assistant/relay'
import type { Live } from './live'
import type { Routes } from './routes'
import type { State } from './state'
import type { Tokens } from './tokens'
import type { readBuildSettings } from '../src/settings'

/** What an area gets to build its endpoints from. */
export interface Service extends Routes {
  /** The client's own: what people type and where links lead is the same on both sides. */
  settings: ReturnType<typeof readBuildSettings>
  app: FastifyInstance
  state: State
  tokens: Tokens
  live: Live
  notify: Notify
  relay: Relay
  print: (line: string) => void
  /** People look on, and want to see what goes on. */
  isDemonstration: boolean
}

import { connectionsOf } from '../channels'
import type { Service } from '../service'

/** Brings articles to their channels and back. */
export function adminPublishing({ admin, state }: Service) {
  const authors = admin('system_settings')

  authors('GET', '/articles/connections', () => ({ connections: connectionsOf(state) }))
}

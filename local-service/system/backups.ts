import type { State } from '../state'

export interface Backup {
  name: string
  created: string
  bytes: Buffer
}

/** Comes last, since a backup holds all the rest. */
export function plantBackups(_state: State) {}

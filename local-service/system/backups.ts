import { deserialize, serialize } from 'node:v8'
import { ago, days } from '../demo'
import type { State } from '../state'

export interface Backup {
  name: string
  created: string
  bytes: Buffer
}

/** All but who is signed in, and the copies themselves. */
function copyOf({ sessions: _sessions, backups: _backups, ...data }: State): Buffer {
  return serialize(data)
}

export function addBackup(state: State, created = new Date().toISOString(), bytes = copyOf(state)): Backup {
  const nameAt = (moment: string) => `backup-${moment.replaceAll(':', '-')}.dump`
  const toTheSecond = nameAt(created.slice(0, 19))
  const name = state.backups.has(toTheSecond) ? nameAt(created.slice(0, 23)) : toTheSecond
  const backup = { name, created, bytes }
  state.backups.set(name, backup)
  return backup
}

/** Puts everything back to what it was when the copy was made. Who is signed in stays so. */
export const restoreBackup = (state: State, { bytes }: Backup) => Object.assign(state, deserialize(bytes))

/** Comes last, since a backup holds all the rest. */
export function plantBackups(state: State) {
  const bytes = copyOf(state)
  for (const age of [8 * days, 1 * days, 0]) addBackup(state, ago(age), bytes)
}

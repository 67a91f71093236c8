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

/**
 * Puts everything back to what it was when the copy was made. Whoever it knows stays signed in, and what goes on at this
 * moment goes on: who is online, and which calls ring or are talked in.
 */
export function restoreBackup(state: State, { bytes }: Backup) {
  const { users, admins, sessions, calls } = state
  const copy = deserialize(bytes) as State
  for (const [id, user] of copy.users) {
    const { is_online, last_seen } = users.get(id) ?? { is_online: false, last_seen: user.last_seen }
    // Whatever waits for somebody knows them by their record.
    copy.users.set(id, Object.assign(users.get(id) ?? {}, user, { is_online, last_seen }))
  }
  for (const session of sessions.values()) session.ended ||= !copy.users.has(session.user_id)
  // Or the next administrator would get the number, and with it what was done under it and its sign-ins.
  for (const admin of admins.values())
    if (!copy.admins.has(admin.id)) copy.admins.set(admin.id, { ...admin, is_deleted: true })
  for (const { id, ended_at } of copy.calls.values()) if (!ended_at) copy.calls.delete(id)
  for (const call of calls.values()) {
    const isKnown = copy.users.has(call.caller_id) && copy.users.has(call.callee_id)
    if (!call.ended_at && isKnown) copy.calls.set(call.id, call)
  }
  Object.assign(state, copy)
}

/** Comes last, since a backup holds all the rest. */
export function plantBackups(state: State) {
  const bytes = copyOf(state)
  for (const age of [8 * days, 1 * days, 0]) addBackup(state, ago(age), bytes)
}

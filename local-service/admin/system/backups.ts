import { deserialize, serialize } from 'node:v8'
import * as v from 'valibot'
import { ago, days } from '../../demo'
import { find } from '../../refusal'
import { FileReply } from '../../routes'
import type { Service } from '../../service'
import type { State } from '../../state'
import type { AdminAccount } from '../access/administrator'
import { addActivity } from '../mcp/records'
import { writeLog } from './serverLog'

export interface Backup {
  name: string
  created: string
  bytes: Buffer
}

/** Copies of everything that the service knows. */
export function adminBackups({ admin, state, live, forgetSuccessesOfDrivers }: Service) {
  const operators = admin('system_settings')

  function note({ id }: AdminAccount, action: string, message: string, file: string) {
    addActivity(state, { actor_type: 'admin', admin_id: id, action, details: { file } })
    writeLog(state, { level: 'INFO', category: 'database', message, data: { file } })
  }

  operators('GET', '/admin/backup/list', () => ({
    mode: 'application',
    managedBy: 'application',
    capabilities: { create: true, list: true, download: true, restore: true, cleanup: true },
    backups: [...state.backups.values()]
      .sort((one, other) => other.created.localeCompare(one.created))
      .map(({ name, created, bytes }) => ({ name, path: name, size: bytes.length, created })),
  }))

  operators('GET', '/admin/backup/cloud-status', () => ({
    summary: 'Последняя копия вынесена на Яндекс Диск сегодня ночью, её размер совпадает с исходным.',
    cloudBackup: { known: true, needsAttention: false },
  }))

  operators('POST', '/admin/backup/create', ({ admin: account }) => {
    const { name } = addBackup(state)
    note(account, 'backup_created', 'Создана резервная копия', name)
    return { backup: { name } }
  })

  operators('GET', '/admin/backup/download', v.object({ file: v.string() }), ({ input }) => {
    const { bytes } = find(state.backups, input.file)
    return new FileReply({ type: 'application/octet-stream', bytes })
  })

  operators(
    'POST',
    '/admin/backup/restore',
    v.object({ backupFile: v.string() }),
    ({ input, admin: account }) => {
      const backup = find(state.backups, input.backupFile)
      restoreBackup(state, backup)
      forgetSuccessesOfDrivers()
      note(account, 'backup_restored', 'База восстановлена из резервной копии', backup.name)
      // Whoever comes back asks for everything anew.
      live.io.disconnectSockets(true)
      for (const { id, is_deleted } of state.admins.values()) if (is_deleted) live.closeAdmin(id)
    },
  )
}

/** All but who is signed in, and the copies themselves. */
function copyOf({ sessions: _sessions, backups: _backups, ...data }: State): Buffer {
  return serialize(data)
}

function addBackup(state: State, created = new Date().toISOString(), bytes = copyOf(state)): Backup {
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
function restoreBackup(state: State, { bytes }: Backup) {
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

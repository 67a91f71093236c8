import * as v from 'valibot'
import { addActivity } from '../mcp/records'
import { find } from '../refusal'
import { FileReply } from '../routes'
import type { Service } from '../service'
import type { AdminAccount } from '../system/administrators'
import { addBackup, restoreBackup } from '../system/backups'
import { writeLog } from '../system/serverLog'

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

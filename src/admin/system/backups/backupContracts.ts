import * as v from 'valibot'
import { defineContract, object, time, wholeNumber } from '@/lib/defineContract'
import { rowsWithUniqueIds } from '../../frame/listReplies'

export const BACKUP_FILE_NAME_PATTERN = /^backup-[\w.-]+\.(dump|db)$/
const fileName = v.pipe(v.string(), v.trim(), v.regex(BACKUP_FILE_NAME_PATTERN))

const BackupFile = v.pipe(
  object({ name: fileName, path: v.string(), size: wholeNumber, created: time }),
  v.check(({ name, path }) => path === name),
  v.transform(({ name, size, created }) => ({
    /** Its name. */
    id: name,
    sizeBytes: size,
    createdAt: new Date(created).toISOString(),
  })),
)
export type BackupFile = v.InferOutput<typeof BackupFile>

const capabilities = <Allowed extends v.GenericSchema<boolean>>(allowed: Allowed) =>
  v.object({ create: allowed, list: allowed, download: allowed, restore: allowed, cleanup: allowed })

/** How backups are managed, which the service declares: the screen offers nothing beyond it. */
const BackupRuntime = defineContract(
  'ADMIN_BACKUP_LIST_INVALID',
  v.pipe(
    v.intersect([
      v.variant('mode', [
        v.object({
          mode: v.literal('application'),
          managedBy: v.literal('application'),
          capabilities: capabilities(v.boolean()),
        }),
        v.object({
          mode: v.literal('operator'),
          managedBy: v.literal('external_operator'),
          capabilities: capabilities(v.literal(false)),
        }),
      ]),
      v.object({ backups: rowsWithUniqueIds(BackupFile) }),
    ]),
    v.check(({ capabilities, backups }) => capabilities.list || !backups.length),
  ),
)
export const parseBackupRuntime = BackupRuntime.read
export type BackupRuntime = ReturnType<typeof parseBackupRuntime>

/** Which copy the service has made. */
const CreatedBackup = defineContract(
  'ADMIN_BACKUP_CREATED_INVALID',
  object({
    backup: v.pipe(
      object({ name: v.nullish(v.string(), ''), file: v.nullish(v.string(), '') }),
      v.transform(({ name, file }) => name || file),
      fileName,
    ),
  }),
)
export const parseCreatedBackup = (reply: unknown) => CreatedBackup.read(reply).backup

const OffsiteCopy = defineContract(
  'ADMIN_BACKUP_OFFSITE_INVALID',
  v.pipe(
    object({
      summary: v.string(),
      cloudBackup: object({ known: v.boolean(), needsAttention: v.optional(v.unknown()) }),
    }),
    v.transform(({ summary, cloudBackup: { known, needsAttention } }) => ({
      attention: !known || Boolean(needsAttention),
      text: summary.slice(0, 300),
    })),
  ),
)
/** How the copy outside the server is. */
export const parseOffsiteCopy = OffsiteCopy.read

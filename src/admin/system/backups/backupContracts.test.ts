import { beforeEach, expect, it } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import { parseBackupRuntime, parseCreatedBackup, parseOffsiteCopy } from './backupContracts'
import { formatBackupSize } from './formatBackupSize'

const all = { create: true, list: true, download: true, restore: true, cleanup: true }
const none = { create: false, list: false, download: false, restore: false, cleanup: false }
const name = 'backup-2026-01-02T10-00-00.dump'
const row = { name, path: name, size: 1536, created: '2026-01-02T12:00:00+02:00' }
const application = {
  success: true,
  mode: 'application',
  managedBy: 'application',
  capabilities: all,
  backups: [row],
}
const operator = {
  ...application,
  mode: 'operator',
  managedBy: 'external_operator',
  capabilities: none,
  backups: [],
}
const rows = (...backups: object[]) => ({ ...application, backups })

it('reads what the service allows, and its files', () => {
  expect(parseBackupRuntime(rows({ ...row, name: ` ${name} ` }))).toMatchObject({
    mode: 'application',
    capabilities: { create: true, restore: true },
    backups: [{ id: name, sizeBytes: 1536, createdAt: '2026-01-02T10:00:00.000Z' }],
  })
  expect(parseBackupRuntime(operator)).toMatchObject({ mode: 'operator', backups: [] })
  expect(parseBackupRuntime({ ...application, capabilities: none, backups: [] }).backups).toEqual([])
})

it.each<[string, object]>([
  ['operators who may download', { ...operator, capabilities: { ...none, download: true } }],
  ['an application that others manage', { ...application, managedBy: 'external_operator' }],
  ['a missing capability', { ...application, capabilities: { ...all, cleanup: undefined } }],
  ['a capability given as text', { ...application, capabilities: { ...all, create: 'true' } }],
  ['files where there is no list', { ...application, capabilities: { ...all, list: false } }],
  ['another path', rows({ ...row, path: `old/${name}` })],
  ['a path with spaces', rows({ ...row, name: ` ${name}`, path: ` ${name}` })],
  ['another kind of file', rows({ ...row, name: 'backup-1.sql', path: 'backup-1.sql' })],
  ['a name in capitals', rows({ ...row, name: 'Backup-1.db', path: 'Backup-1.db' })],
  ['a name without a middle', rows({ ...row, name: 'backup-.db', path: 'backup-.db' })],
  ['half a byte', rows({ ...row, size: 1.5 })],
  ['no date', rows({ ...row, created: 'вчера' })],
  ['the same file twice', rows(row, row)],
])('refuses %s', (_, reply) => expect(() => parseBackupRuntime(reply)).toThrow('ADMIN_BACKUP_LIST_INVALID'))

it('takes the name of a new backup from either place, but no path', () => {
  expect(parseCreatedBackup({ backup: { name: '', file: name } })).toBe(name)
  expect(() => parseCreatedBackup({ backup: { name: `/var/${name}` } })).toThrow(
    'ADMIN_BACKUP_CREATED_INVALID',
  )
})

it.each([
  [{ known: true, needsAttention: false }, false],
  [{ known: true, needsAttention: true }, true],
  [{ known: false }, true],
])('the copy outside the server with %j needs attention: %s', (cloudBackup, attention) =>
  expect(parseOffsiteCopy({ summary: 'я'.repeat(400), cloudBackup })).toEqual({
    attention,
    text: 'я'.repeat(300),
  }),
)

beforeEach(() => void (interfaceLocale.value = 'ru'))
it.each([
  [512, '512 Б'],
  [1536, '1,5 КБ'],
  [1048576, '1 МБ'],
  [2 * 1024 ** 4, '2 048 ГБ'],
])('writes %d bytes as %s', (bytes, text) => expect(formatBackupSize(bytes).replace(/\s/g, ' ')).toBe(text))

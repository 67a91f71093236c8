import { computed, ref, shallowRef } from 'vue'
import * as v from 'valibot'
import { codedError, hasCode } from '@/lib/codedError'
import { shortDateAndTime } from '@/lib/formatDate'
import { statusOf } from '@/server/api/requestErrors'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { adminProfile } from '../../access/adminSession'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminFile, adminRequest } from '../../frame/adminRequest'
import { createRetryableAttempts, type Attempt } from '../../frame/createRetryableAttempts'
import { saveFile } from '../../frame/saveFile'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { parseBackupRuntime, parseCreatedBackup, parseOffsiteCopy, type BackupFile } from './backupContracts'
import t from './backupTexts'

const PATH = '/admin/backup'
/** A large database takes its time. */
const SECONDS = 600

/** Nothing that people have done since is thrown away because a reply was lost. */
const restores = createRetryableAttempts('adminRestores', v.object({ file: v.string() }))

/** The copies of the database, and what the service lets operators do with them. */
export function useBackups() {
  const toast = useToast()
  const runtime = useLoad(
    async ({ signal }) => parseBackupRuntime(await adminRequest(`${PATH}/list`, { signal })),
    failure => t(statusOf(failure) >= 300 ? 'states.loadFailed' : 'states.invalidResponse'),
    failureTextByStatus,
  )
  const offsite = useLoad(({ signal }) =>
    adminRequest(`${PATH}/cloud-status`, { signal, keepsSignIn: true })
      .then(parseOffsiteCopy)
      .catch(() => ({ attention: true, text: t('cloud.unavailable') })),
  )
  const load = () => Promise.all([runtime.load(), offsite.load()])
  void load()

  const change = useAdminChanges({ load })

  const create = () =>
    change.make({
      about: 'create',
      failed: failure => failureTextByStatus(failure, t('operation.createFailed')),
      unclear: t('operation.createUnclear'),
      async send() {
        parseCreatedBackup(await adminRequest(`${PATH}/create`, { method: 'POST', seconds: SECONDS }))
        toast.answer('success', t('operation.createSuccess'))
        await load()
      },
    })

  /** How much of the file has come, in per cent. */
  const percent = ref(0)
  const download = useSending(
    async ({ signal }, { id, sizeBytes }: BackupFile) => {
      percent.value = 0
      const content = await adminFile(`${PATH}/download?file=${encodeURIComponent(id)}`, {
        signal,
        seconds: 60,
        onProgress: bytes => (percent.value = Math.floor((bytes / sizeBytes) * 100)),
      })
      if (!content.size) throw codedError('BACKUP_EMPTY')
      // Where a proxy stands between, a file that breaks off can look finished.
      if (content.size !== sizeBytes) throw codedError('BACKUP_INCOMPLETE')
      saveFile(id, content)
      toast.answer('success', t('operation.downloadSuccess'))
    },
    () => t('operation.downloadFailed'),
    (failure, fallback) => {
      const text = hasCode(failure, 'BACKUP_EMPTY')
        ? t('operation.downloadEmpty')
        : failureTextByStatus(failure, fallback)
      toast.answer('error', text)
    },
  )
  protectDraft(() => download.isSending.value)

  const adminId = adminProfile.value!.id
  /** Attempts to restore of which nobody knows the outcome. */
  const unconfirmed = shallowRef<Attempt<{ file: string }>[]>([])

  function restore({ id: file }: BackupFile) {
    unconfirmed.value = restores.read().filter(attempt => attempt.isOpen && attempt.adminId === adminId)
    change.ask({
      eyebrow: t('dialog.eyebrow'),
      title: t('dialog.title'),
      text: t('dialog.description', { fileName: file }),
      action: t('dialog.confirm'),
      busyText: t('dialog.pending'),
      tone: 'warning',
      typed: { prompt: t('dialog.typePrompt'), text: file, hint: t('dialog.typeHint') },
      failed: failure => failureTextByStatus(failure, t('dialog.failed')),
      unclear: t('dialog.unclear'),
      async send() {
        const before = await restores.send({ file }, adminId, async ({ key, at, isOpen }) => {
          const body = { backupFile: file }
          await adminRequest(`${PATH}/restore`, { method: 'POST', body, key, seconds: SECONDS })
          return isOpen && shortDateAndTime(at)
        })
        restores.forgetAll()
        toast.answer('success', before ? t('dialog.successBefore', { time: before }) : t('dialog.success'))
        void load()
      },
    })
  }

  return {
    runtime,
    offsite: offsite.content,
    load,
    change,
    /** One thing at a time. */
    isBusy: computed(() => change.busy.value || download.isSending.value),
    create,
    download: download.send,
    downloading: download.onItsWay,
    percent,
    restore,
    unconfirmed,
  }
}

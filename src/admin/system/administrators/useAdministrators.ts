import { refusalCode, statusOf } from '@/server/api/requestErrors'
import { useLoad } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import { adminProfile, verifyAdminSession } from '../../access/adminSession'
import { adminFailureText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { truncateUserText } from '../../frame/inShort'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { asOnePage, useAdminList } from '../../frame/useAdminList'
import { useDrafts } from '../../frame/useDrafts'
import {
  assertAdminSaved,
  formOf,
  parseAdminAccounts,
  readAccountForm,
  type AdminAccount,
} from './adminAccount'
import t from './administratorsTexts'
import { parseAuditRows } from './auditRows'

const PATH = '/admin/admins'

export const isOwn = ({ id }: AdminAccount) => id === adminProfile.value?.id
/** Nobody can take away their own access, nor that of the highest role. */
export const isDeletable = (account: AdminAccount) => !isOwn(account) && account.role !== 'super_admin'

export const nameOf = ({ full_name, email, id }: AdminAccount) =>
  truncateUserText(full_name ?? email ?? '') || id

const explain = (failure: unknown) =>
  adminFailureText(failure, t(statusOf(failure) ? 'state.loadError' : 'state.invalidResponse'))
const refusal = (words: string) => (failure: unknown) =>
  refusalCode(failure) === 'EMAIL_TAKEN' ? t('refusal.EMAIL_TAKEN') : adminFailureText(failure, words)

/** What an editor writes of an account. A sign-in changes nothing of it. */
const written = ({ full_name, email, role }: AdminAccount) => [full_name, email, role]

/** Who works here, what they have done lately, and how their access changes. */
export function useAdministrators() {
  const toast = useToast()
  const list = useAdminList(
    async (_, signal) => asOnePage(parseAdminAccounts(await adminRequest(PATH, { signal }))),
    {},
    () => '',
    explain,
  )
  const audit = useLoad(
    async ({ signal }) =>
      parseAuditRows(await adminRequest('/admin/mcp/activity?actor_type=admin&limit=50', { signal })),
    explain,
    explain,
  )
  void audit.load()
  const change = useAdminChanges(list)

  /** A new account comes with the list. */
  function show(account: AdminAccount | undefined, now: AdminAccount | null, words: string) {
    if (account) list.put(account.id, now)
    else void list.load()
    void audit.load()
    toast.answer('success', words)
  }

  const drafts = useDrafts((account: AdminAccount | undefined) => formOf(account))
  async function save() {
    const editor = drafts.draft.value!
    const { record: account, form } = editor
    const { body, wrong } = readAccountForm(form, !account)
    const isMissing = !form.full_name.trim() || !form.email.trim() || (!account && !form.password)
    editor.wrong = wrong
    editor.mistake = body ? '' : t(isMissing ? 'editor.required' : 'editor.invalid')
    if (!body) return
    await drafts.save(change, {
      async holds() {
        if (!account || (await list.isUnchanged(account, written))) return true
        // An earlier attempt whose reply was lost has changed it.
        return list.isUnchanged({ ...account, ...body }, written)
      },
      outdated: t('editor.stale'),
      failed: refusal(t('operation.saveFailed')),
      unclear: t('operation.unclear'),
      async send() {
        const [path, method] = account ? [`${PATH}/${account.id}`, 'PUT' as const] : [PATH, 'POST' as const]
        assertAdminSaved(await adminRequest(path, { method, body }))
        show(account, account ? { ...account, ...body } : null, t('operation.saved'))
        if (account && isOwn(account)) void verifyAdminSession({ force: true })
      },
    })
  }

  const remove = (account: AdminAccount) =>
    change.ask({
      about: account.id,
      name: nameOf(account),
      eyebrow: t('dialog.delete.eyebrow'),
      title: t('dialog.delete.title'),
      text: t('dialog.delete.description', { name: nameOf(account) }),
      action: t('dialog.delete.confirm'),
      busyText: t('dialog.delete.pending'),
      kind: 'danger',
      holds: () => list.isUnchanged(account, ({ role }) => role),
      failed: refusal(t('operation.deleteFailed')),
      unclear: t('operation.unclear'),
      async send() {
        await adminRequest(`${PATH}/${account.id}`, { method: 'DELETE' })
        show(account, null, t('operation.deleted'))
      },
    })

  return { list, audit, change, drafts, save, remove }
}

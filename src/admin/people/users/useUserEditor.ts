import { codedError } from '@/lib/codedError'
import { refusalCode } from '@/server/api/requestErrors'
import { useToast } from '@/shell/toasts/useToast'
import { adminFailureText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import type { AdminChanges } from '../../frame/useAdminChanges'
import { useDrafts } from '../../frame/useDrafts'
import { parseSavedUser, type AdminUser } from './adminUser'
import t from './editorTexts'
import { formOf, isOutdated, readUserChanges } from './userForm'
import { createUnchangedCheck, fetchUser, userEndpoint, type UserList } from './useUsers'

async function send(user: AdminUser, body: Partial<AdminUser>): Promise<AdminUser> {
  const now = parseSavedUser(await adminRequest(userEndpoint(user), { method: 'PUT', body }))
  if (now.id !== user.id) throw codedError('ADMIN_USER_OTHER')
  return now
}

function refusal(failure: unknown): string {
  const code = refusalCode(failure)
  if (code === 'EMAIL_EXISTS' || code === 'PHONE_EXISTS') return t(`refusal.${code}`)
  return adminFailureText(failure, t('operation.updateFailed'))
}

/** Changes what is known of people: in an editor, or their verification at once. */
export function useUserEditor(list: UserList, change: AdminChanges) {
  const toast = useToast()
  const unclear = t('operation.unconfirmed')
  const drafts = useDrafts((user?: AdminUser) => formOf(user!))
  const { draft, edit, close } = drafts

  async function save() {
    const editor = draft.value!
    const user = editor.record!
    const { body, wrong } = readUserChanges(user, editor.form)
    editor.wrong = wrong
    editor.mistake = wrong.length ? t('editor.invalid') : ''
    if (wrong.length) return
    if (!Object.keys(body).length) return close()

    await drafts.save(change, {
      async holds() {
        const now = await fetchUser(user.id)
        return !now || !isOutdated(user, now, body)
      },
      outdated: t('editor.stale'),
      failed: refusal,
      unclear,
      async send() {
        const now = await send(user, body)
        list.put(now.id, now)
        toast.answer('success', t('operation.updated'))
      },
    })
  }

  const verify = (user: AdminUser) =>
    change.make({
      about: user.id,
      holds: createUnchangedCheck(user, now => now.is_verified),
      failed: t('operation.verificationFailed'),
      unclear,
      async send() {
        const now = await send(user, { is_verified: !user.is_verified })
        if (now.is_verified === user.is_verified) throw codedError('ADMIN_USER_UNCHANGED')
        list.put(now.id, now)
        toast.answer('success', t(now.is_verified ? 'operation.verified' : 'operation.unverified'))
      },
    })

  return { draft, edit, close, save, verify }
}

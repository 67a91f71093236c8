import * as v from 'valibot'
import { defineContract, object, time } from '@/lib/defineContract'
import type { PremiumTier } from '@/profile/rewards/premiumRewards'
import { useToast } from '@/shell/toasts/useToast'
import { adminRequest } from '../../../frame/adminRequest'
import type { AdminChanges } from '../../../frame/useAdminChanges'
import type { AdminUser } from '../adminUser'
import editorTexts from '../editorTexts'
import { nameOf, premiumName } from '../userNames'
import { createUnchangedCheck, userEndpoint, type UserList } from '../useUsers'
import t from './actionsTexts'

/** What the service says of somebody after a change. Only what was asked for confirms it. */
const confirmed = <Fields extends v.ObjectEntries>({ id }: AdminUser, fields: Fields) =>
  defineContract('ADMIN_USER_UNCONFIRMED', object({ user: object({ id: v.literal(id), ...fields }) }))

/** What is asked about first: somebody's access, their Premium, and their deletion. */
export function useUserActions(list: UserList, change: AdminChanges) {
  const toast = useToast()
  const about = (user: AdminUser) => ({
    about: user.id,
    name: nameOf(user),
    busyText: t('dialog.pending'),
    unclear: editorTexts('operation.unconfirmed'),
  })
  /** The rest of the record may have changed since it was asked about. */
  const show = (user: AdminUser, now: Partial<AdminUser>) =>
    list.put(user.id, { ...(list.find(user.id) ?? user), ...now })

  return {
    /** Blocks whoever has access, and lets in whoever is blocked. */
    changeAccess(user: AdminUser) {
      const is_active = !user.is_active
      const step = is_active ? 'activate' : 'block'
      change.ask({
        ...about(user),
        eyebrow: t('dialog.status.eyebrow'),
        title: t(`dialog.status.${step}Title`),
        text: t(`dialog.status.${step}Description`, { name: nameOf(user) }),
        action: t(`dialog.status.${step}Confirm`),
        kind: is_active ? 'main' : 'danger',
        holds: createUnchangedCheck(user, now => now.is_active),
        failed: t('operation.statusFailed'),
        async send() {
          const reply = await adminRequest(`${userEndpoint(user)}/status`, {
            method: 'PUT',
            body: { is_active },
          })
          show(user, confirmed(user, { is_active: v.literal(is_active) }).read(reply).user)
          toast.answer('success', t(is_active ? 'operation.activated' : 'operation.blocked'))
        },
      })
    },

    /** For good. Whoever has the tier already has nothing to be asked about. */
    changePremium(user: AdminUser, premium_status: PremiumTier | null) {
      if (premium_status === user.premium_status) return
      const status = premiumName(premium_status)
      change.ask({
        ...about(user),
        eyebrow: t('dialog.premium.eyebrow'),
        title: t('dialog.premium.title'),
        text: t('dialog.premium.description', { name: nameOf(user), status }),
        action: t('dialog.premium.confirm'),
        holds: createUnchangedCheck(user, now => now.premium_status),
        failed: t('operation.premiumFailed'),
        async send() {
          const body = { premium_status, premium_status_expires: null }
          const reply = await adminRequest(`${userEndpoint(user)}/premium`, { method: 'PUT', body })
          const given = {
            premium_status: premium_status ? v.literal(premium_status) : v.null(),
            premium_status_expires: v.nullable(time),
            premium_status_granted_at: v.nullable(time),
          }
          show(user, confirmed(user, given).read(reply).user)
          toast.answer('success', t('operation.premiumUpdated', { status }))
        },
      })
    },

    remove(user: AdminUser) {
      const { email, full_name, id } = user
      const prompt = t(email ? 'dialog.delete.typeEmail' : 'dialog.delete.typeOther')
      const text = email ?? full_name ?? id
      change.ask({
        ...about(user),
        eyebrow: t('dialog.delete.eyebrow'),
        title: t('dialog.delete.title'),
        text: t('dialog.delete.description', { name: nameOf(user) }),
        action: t('dialog.delete.confirm'),
        kind: 'danger',
        typed: { id: 'admin-user-delete-confirmation', prompt, text, hint: t('dialog.delete.hint') },
        holds: createUnchangedCheck(user, now => now.email ?? now.full_name),
        failed: t('operation.deleteFailed'),
        async send() {
          await adminRequest(userEndpoint(user), { method: 'DELETE' })
          list.put(id, null)
          toast.answer('success', t('operation.deleted'))
        },
      })
    },
  }
}

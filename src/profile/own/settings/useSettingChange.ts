import { useOwnSettings } from '@/accounts/ownSettings'
import type { User } from '@/server/auth/user'
import { useToast } from '@/shell/toasts/useToast'
import t from './settingsTexts'

/** Changes a setting. It shows at once; one that the service refuses goes back with a word. */
export function useSettingChange(why: () => string = () => t('saveFailedBody')) {
  const settings = useOwnSettings()
  const toast = useToast()
  return async function change<Field extends keyof User & string>(field: Field, value: User[Field]) {
    if (!(await settings.save(field, value))) toast.error(why(), t('notify.saveFailedTitle'))
  }
}

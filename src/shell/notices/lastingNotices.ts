import { watch } from 'vue'
import { router } from '../router'
import { useToast, type ToastType } from '../toasts/useToast'
import t from './liveNoticeTexts'

/** For news that somebody may not be looking at: it stays until they close it, or go on to another screen. */
export function tellUntilTheyGoOn(type: ToastType, message: string, title?: string) {
  const { addToast, removeToast } = useToast()
  const notice = addToast({ type, message, title, duration: 0, isAnswer: false })
  watch(router.currentRoute, () => removeToast(notice), { once: true })
}

/** To whoever waits for help. */
export const tellNobodyComes = (reason: 'request_expired' | 'helper_noshow') =>
  tellUntilTheyGoOn('warning', t(`${reason}.text`), t(reason))

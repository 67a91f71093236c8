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

const expired = new Set<string>()

/** To whoever waits for help. The live connection and the next list both tell of a request that has run out. */
export function tellNobodyComes(reason: 'request_expired' | 'helper_noshow', requestId?: string) {
  if (reason === 'request_expired' && requestId) {
    if (expired.has(requestId)) return
    expired.add(requestId)
  }
  tellUntilTheyGoOn('warning', t(`${reason}.text`), t(reason))
}

import { ref } from 'vue'
import { pause } from '@/lib/pause'
import { apiService } from '@/server/api/apiService'
import { acknowledged, replyAndNestedData } from '@/server/api/replies'
import { useAuthStore } from '@/server/auth/authStore'
import { useSending } from '@/shell/loading/useSending'
import { apiErrorMessage } from '@/shell/errorTexts/apiErrorMessage'
import { useToast } from '@/shell/toasts/useToast'
import ownTexts from '../ownTexts'
import t from './identityTexts'

const SHOWN_MS = 5000

export function useResendConfirmationEmail() {
  const auth = useAuthStore()
  const toast = useToast()
  const isSent = ref(false)

  const { isSending, send } = useSending(
    async run => {
      const reply = await apiService.resendVerificationEmail()
      if (replyAndNestedData(reply).some(({ status }) => status === 'already_verified')) {
        await auth.refreshUser()
        return toast.success(t('email.alreadyVerified'), ownTexts('done'))
      }
      acknowledged(reply)
      isSent.value = true
      void pause(SHOWN_MS, run.signal).then(() => (isSent.value = false))
    },
    () => t('email.resendFailed'),
    (failure, fallback) => void toast.error(apiErrorMessage(failure, fallback), ownTexts('error')),
  )
  return { isSending, isSent, send }
}

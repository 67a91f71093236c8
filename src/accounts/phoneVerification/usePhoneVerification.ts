import { shallowRef, watch, type Ref } from 'vue'
import * as v from 'valibot'
import { defineContract, numeric, object } from '@/lib/defineContract'
import { pause } from '@/lib/pause'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { logger } from '@/server/logger'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { readBotLink, type BotLink } from './botLink'
import t from './phoneVerificationTexts'

const Started = defineContract(
  'PHONE_VERIFICATION_START_INVALID',
  object({
    success: v.literal(true),
    data: object({ botLink: v.string(), botUsername: v.string(), expiresIn: v.fallback(numeric, 900) }),
  }),
)
const Progress = defineContract(
  'PHONE_VERIFICATION_STATUS_INVALID',
  object({ success: v.literal(true), data: object({ phoneVerified: v.boolean() }) }),
)

const PAUSE_MS = 3000

/** A bot in Telegram finds out whether the phone number is one's own, and the service hears it from there. */
export function usePhoneVerification(isOpen: Ref<boolean>, whenVerified: () => void) {
  const auth = useAuthStore()
  const toast = useToast()
  const link = shallowRef<BotLink | null>(null)
  const { isSending: isStarting, error, send: start, end } = useSending(begin, () => t('error'))

  async function begin(run: Run) {
    link.value = null
    const { data } = Started.read(await apiService.startTelegramVerification())
    if (!run.current) return
    link.value = readBotLink(data.botLink, data.botUsername)
    void waitForBot(run, data.expiresIn)
  }

  async function waitForBot(run: Run, seconds: number) {
    const end = Date.now() + seconds * 1000
    while (Date.now() < end) {
      await pause(PAUSE_MS)
      const isVerified = run.current && (await hasConfirmed())
      if (!run.current) return
      if (isVerified) return finish()
    }
    link.value = null
    error.value = t('expired')
  }

  async function finish() {
    await auth.refreshUser()
    toast.success(t('done'))
    whenVerified()
    isOpen.value = false
  }

  watch(isOpen, open => (open ? void start() : end()), { immediate: true })
  return { link, isStarting, error, start }
}

async function hasConfirmed() {
  try {
    return Progress.read(await apiService.getTelegramVerificationStatus()).data.phoneVerified
  } catch (failure) {
    logger.warn('Nobody knows yet whether the phone number is confirmed', failure)
    return false
  }
}

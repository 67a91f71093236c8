import { computed, reactive, ref, shallowRef, watch } from 'vue'
import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, object } from '@/lib/defineContract'
import { pause } from '@/lib/pause'
import { useLatest, type Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { logger } from '@/server/logger'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { openTelegram } from './openTelegram'
import { INVALID_RESPONSE, phoneVerificationErrorMessage } from './phoneVerificationErrors'
import t from './phoneVerificationTexts'
import { readLifetimeSeconds, validateTelegramVerificationLink, type TelegramLink } from './telegramLink'

const Started = defineContract(
  INVALID_RESPONSE,
  object({
    success: v.literal(true),
    data: object({ botLink: v.string(), botUsername: v.string(), expiresIn: v.optional(v.unknown()) }),
  }),
)
const Progress = defineContract(
  INVALID_RESPONSE,
  object({
    success: v.literal(true),
    data: object({ verified: v.optional(v.unknown()), phoneVerified: v.optional(v.unknown()) }),
  }),
)

const PAUSE_MS = 3000

interface Attempt extends TelegramLink {
  run: Run
  minutes: number
  /** Then only the phone number tells how far it has come. */
  wasLinked: boolean
}

/** What is said of it, anew when the language changes. */
interface Remark {
  key: string
  text: () => string
}

/** A bot in Telegram finds out whether the phone number is one's own, and the service hears it from there. */
export function usePhoneVerification(whenVerified = () => {}) {
  const auth = useAuthStore()
  const user = useKnownUser()
  const toast = useToast()
  const newest = useLatest()
  const attempt = shallowRef<Attempt | null>(null)
  // They are in the messenger, and come back to see what has come of it.
  protectDraft(() => attempt.value !== null)
  const isStarting = ref(false)
  const isChecking = ref(false)
  const remark = shallowRef<Remark>()
  const say = (key: Parameters<typeof t>[0]) => (remark.value = { key, text: () => t(key) })

  function stop() {
    newest.end()
    attempt.value = null
    remark.value = undefined
    isStarting.value = isChecking.value = false
  }

  // What is under way confirms the former number.
  watch(() => user.value?.phone, stop)

  async function start() {
    if (attempt.value || isStarting.value) return
    stop()
    if (!user.value?.phone) return fail(codedError('PHONE_MISSING'))
    const run = newest.start()
    isStarting.value = true
    try {
      const { data } = Started.read(await apiService.startTelegramVerification())
      if (!run.current) return
      const link = validateTelegramVerificationLink(data.botLink, data.botUsername)
      if (!link) throw codedError(INVALID_RESPONSE)
      const seconds = readLifetimeSeconds(data.expiresIn)
      const wasLinked = Boolean(user.value?.telegram_verified)
      attempt.value = { ...link, run, minutes: Math.ceil(seconds / 60), wasLinked }
      say('waiting')
      void openTelegram(link, run)
      void follow(attempt.value, seconds)
    } catch (failure) {
      if (run.current) fail(failure, true)
    } finally {
      if (run.current) isStarting.value = false
    }
  }

  async function follow(mine: Attempt, seconds: number) {
    const end = Date.now() + seconds * 1000
    while (mine.run.current && Date.now() < end) {
      await pause(Math.min(PAUSE_MS, end - Date.now()), mine.run.signal)
      if (mine.run.current) await check(mine)
    }
    if (!mine.run.current) return
    stop()
    say('errorExpired')
  }

  async function check({ run, wasLinked }: Attempt, isAsked = false) {
    try {
      const { verified, phoneVerified } = Progress.read(await apiService.getTelegramVerificationStatus()).data
      if (!run.current) return
      if (verified === true && phoneVerified === true) return await finish()
      if (verified === true && !wasLinked) {
        say('errorIncomplete')
        // The next attempt begins with it.
        if (!user.value?.telegram_verified) await auth.keepProfile({ telegram_verified: true })
        return
      }
      say('waiting')
      if (isAsked) toast.info(t('waiting'), t('waitingTitle'))
    } catch (failure) {
      if (run.current) fail(failure, isAsked)
    }
  }

  async function checkNow() {
    const mine = attempt.value
    if (!mine || isChecking.value) return
    isChecking.value = true
    await check(mine, true)
    if (mine.run.current) isChecking.value = false
  }

  async function finish() {
    stop()
    await auth.keepProfile({ phone_verified: true, telegram_verified: true })
    toast.success(t('successBody'), t('successTitle'))
    whenVerified()
    // Their name in Telegram comes with the record.
    await auth.refreshUser()
  }

  /** Without a sign-in nobody answers any more; after other failures the next question may be answered. */
  function fail(failure: unknown, isAsked = false) {
    if (isCancellationError(failure)) return
    logger.warn('Nobody knows yet whether the phone number is confirmed', failure)
    const text = () => phoneVerificationErrorMessage(failure)
    if (statusOf(failure) === 401) stop()
    else if (isAsked) toast.error(text(), t('errorTitle'))
    remark.value = { key: 'error', text }
  }

  return reactive({
    attempt,
    isStarting,
    isChecking,
    remark: computed(() => remark.value?.text() ?? ''),
    isWaiting: computed(() => remark.value?.key === 'waiting'),
    /** The bot knows them, but by another number. */
    isIncomplete: computed(() => remark.value?.key === 'errorIncomplete'),
    start,
    checkNow,
    stop,
    restart() {
      stop()
      return start()
    },
  })
}
export type PhoneVerification = ReturnType<typeof usePhoneVerification>

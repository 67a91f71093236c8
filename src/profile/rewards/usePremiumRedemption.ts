import { shallowRef } from 'vue'
import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, refusalCode } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { useOwnerId } from '@/server/auth/useOwnerId'
import {
  classifyPremiumRedemptionOutcome,
  PREMIUM_REDEMPTION_OUTCOME,
  premiumRedemptionReplayStore,
  type PremiumRedemptionAttempt,
  type PremiumRedemptionOutcome,
} from '@/server/premiumRedemption'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import inviteTexts from './inviteTexts'
import t from './redemptionTexts'
import { parseRedemptionReply, type OfferedReward } from './rewardsContract'
import type { RewardsState } from './useRewards'

const REFUSALS = [
  'IDEMPOTENCY_KEY_CONFLICT',
  'INSUFFICIENT_POINTS',
  'INVALID_IDEMPOTENCY_KEY',
  'PREMIUM_NOT_AN_UPGRADE',
  'REWARD_NOT_FOUND',
  'USER_NOT_FOUND',
] as const

/** Whoever presses twice in this time means it once, however fast the service answers. */
const DOUBLE_PRESS_MS = 600

/** Asks for one more press, be it on the next visit to the screen. Whoever obeys it after that buys Premium a second time. */
let noteToRepeat: number | null = null

/**
 * Exchanges points for Premium, and never twice for one wish: until the service has said what became of it, every
 * further press sends the same key.
 */
export function usePremiumRedemption({ load, show }: Pick<RewardsState, 'load' | 'show'>) {
  const auth = useAuthStore()
  const ownerId = useOwnerId()
  const toast = useToast()
  const attempts = premiumRedemptionReplayStore()

  /** Rewards of which nobody knows yet whether they were paid for. */
  const pendingRewardIds = shallowRef<string[]>([])
  function lookUpPending() {
    pendingRewardIds.value = attempts.listPendingAttempts(ownerId.value).map(({ rewardId }) => rewardId)
    // Another tab may have done what the note asks for.
    if (!pendingRewardIds.value.length) toast.removeToast(noteToRepeat)
  }
  lookUpPending()
  listen(window, 'storage', lookUpPending)

  async function settle(attempt: PremiumRedemptionAttempt, outcome: PremiumRedemptionOutcome) {
    await attempts.settleAttempt(attempt, outcome)
    lookUpPending()
  }

  async function redeem(run: Run, reward: OfferedReward) {
    toast.removeToast(noteToRepeat)
    const attempt = await attempts.getOrCreateAttempt({ ownerUserId: ownerId.value, rewardId: reward.id })
    lookUpPending()
    try {
      const [reply] = await Promise.all([
        apiService.redeemPremiumReward(reward.id, attempt.idempotencyKey, run),
        pause(DOUBLE_PRESS_MS, run.signal),
      ])
      const { summary, isActive } = parseRedemptionReply(reply, reward)
      if (!run.current) return
      await settle(attempt, PREMIUM_REDEMPTION_OUTCOME.SUCCESS)
      if (!run.current) return
      show(summary)
      void auth.refreshUser()
      if (!isActive) return
      const words = { tier: inviteTexts(`tier.${reward.tier}`), days: reward.durationDays }
      toast.success(t('activated', words), t('activatedTitle'))
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      const outcome = classifyPremiumRedemptionOutcome(error)
      await settle(attempt, outcome)
      if (!run.current) return
      if (outcome === PREMIUM_REDEMPTION_OUTCOME.UNKNOWN) {
        noteToRepeat = toast.answer('error', t('outcomeUnknown'), t('outcomeUnknownTitle'))
      } else {
        const known = REFUSALS.find(code => code === refusalCode(error))
        toast.answer('error', t(known ?? 'generic'), t('refusalTitle'))
      }
      await load()
    }
  }

  const { send: redeemReward, onItsWay } = useSending(
    redeem,
    () => '',
    // Only the key can have failed, and without one nothing is sent.
    () => void toast.error(t('safeReplayUnavailable'), t('safeReplayUnavailableTitle')),
  )
  return { redeemReward, onItsWay, pendingRewardIds }
}
export type PremiumRedemption = ReturnType<typeof usePremiumRedemption>

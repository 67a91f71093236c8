import { apiService } from '@/server/api/apiService'
import { reloadOnNotification } from '@/server/live/reloadOnNotification'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import { onReturn } from '@/shell/root/onReturn'
import t from './inviteTexts'
import { isBrokenRewardsReplyError, parseRewardsSummary, type RewardsSummary } from './rewardsContract'

/** What inviting and helping have brought. What the service has confirmed once stays while it is loaded again. */
export function useRewards() {
  const {
    content: summary,
    state,
    errorTitle: errorText,
    load,
  } = useLoad(
    async run => parseRewardsSummary(await apiService.getRewards(run)),
    (error): string => {
      if (!isBrokenRewardsReplyError(error)) return t('rewards.loadErrorBody')
      return t(summary.value ? 'rewards.incomplete' : 'rewards.contractInvalid')
    },
    fallbackTextOnly,
  )
  reloadOnNotification(['referral_points', 'premium_earned', 'premium_redeemed'], load)
  void load()
  // Whoever has sent an invitation comes back from another application.
  onReturn(() => state.value === 'loading' || load())

  /** Shows what has come another way. A load on its way may still bring what was before. */
  function show(newest: RewardsSummary) {
    summary.value = newest
    if (state.value !== 'ready') void load()
  }
  return { summary, state, errorText, load, show }
}
export type RewardsState = ReturnType<typeof useRewards>

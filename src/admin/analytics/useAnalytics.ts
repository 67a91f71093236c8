import { computed, ref, watch } from 'vue'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import { defineErrorKeys } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import type { CohortFilters } from './acquisitionCohort'
import { parseAdminAnalytics, type AnalyticsPeriod } from './analyticsContract'
import t from './analyticsTexts'

export const adminAnalyticsErrorKey = defineErrorKeys({ 400: 'invalidPeriod' })

export function adminAnalyticsUrl(days: AnalyticsPeriod, cohort?: CohortFilters): string {
  const query = new URLSearchParams({ days: String(days) })
  if (cohort) {
    query.set('cohort_source', cohort.source)
    query.set('cohort_medium', cohort.medium)
    query.set('cohort_campaign', cohort.campaign)
    query.set('cohort_since', cohort.sinceUtc)
  }
  return `/admin/analytics?${query}`
}

/** The figures of the chosen period. Those of another one are never shown in their place. */
export function useAnalytics() {
  const days = ref<AnalyticsPeriod>(30)
  const { content, state, errorTitle, load } = useLoad(
    async ({ signal }) => {
      const asked = days.value
      return parseAdminAnalytics(await adminRequest(adminAnalyticsUrl(asked), { signal }), asked)
    },
    failure => t(adminAnalyticsErrorKey(failure)),
    fallbackTextOnly,
  )
  const report = computed(() => (content.value?.periodDays === days.value ? content.value : null))
  watch(days, load)
  void load()
  return { days, report, state, error: errorTitle, load }
}

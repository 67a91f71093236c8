import { reactive, ref } from 'vue'
import { hasCode } from '@/lib/codedError'
import { isRecord } from '@/lib/unknown'
import { statusOf } from '@/server/api/requestErrors'
import { useSending } from '@/shell/loading/useSending'
import { adminRequest } from '../frame/adminRequest'
import {
  ADMIN_COHORT_UNAVAILABLE,
  parseAcquisitionCohort,
  parseCohortFilters,
  type AcquisitionCohort,
  type CohortFilters,
} from './acquisitionCohort'
import type { AnalyticsPeriod } from './analyticsContract'
import analyticsTexts from './analyticsTexts'
import t from './cohortTexts'
import { adminAnalyticsErrorKey, adminAnalyticsUrl } from './useAnalytics'

interface Question {
  /** The service answers it as part of the report of this period. */
  days: AnalyticsPeriod
  filters: CohortFilters
}

/** Asks what became of the accounts that a campaign has brought. */
export function useCohort() {
  const form = reactive({ source: '', medium: '', campaign: '', sinceUtc: '' })
  /** The first field that isn't fit to be sent. */
  const wrong = ref<unknown>()
  const cohort = ref<AcquisitionCohort | null>(null)

  const { isSending, error, send } = useSending(
    async ({ signal }, question: Question) => {
      const path = adminAnalyticsUrl(question.days, question.filters)
      cohort.value = parseAcquisitionCohort(await adminRequest(path, { signal }), question)
    },
    () => t('invalidResponse'),
    explain,
  )

  function ask(days: AnalyticsPeriod) {
    if (isSending.value) return
    cohort.value = null
    error.value = ''
    wrong.value = undefined
    try {
      const filters = parseCohortFilters(form)
      void send({ days, filters })
    } catch (mistake) {
      wrong.value = isRecord(mistake) && mistake.field
    }
  }
  return { form, wrong, cohort, isSending, error, ask }
}

function explain(failure: unknown, fallback: string): string {
  if (hasCode(failure, ADMIN_COHORT_UNAVAILABLE)) return t('unavailable')
  if (statusOf(failure) === 400) return t('invalidFilters')
  const key = adminAnalyticsErrorKey(failure)
  return key === 'error.invalidResponse' ? fallback : analyticsTexts(key)
}

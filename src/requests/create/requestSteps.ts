import { formatFigure } from '@/ui/formatFigure'
import t from './createTexts'
import type { RequestConfig } from '../requestConfig'

export const STEPS = ['type', 'details', 'price', 'confirm'] as const
export type Step = (typeof STEPS)[number]

export const SHORTEST_DESCRIPTION = 10

export interface RequestForm {
  problemType: string
  description: string
  /** Roubles; null while the field is empty. */
  amount: number | null
}

export interface Progress {
  step: Step
  form: RequestForm
  settings: RequestConfig | null
  /** The settings could not be loaded. */
  hasFailed: boolean
  hasPlace: boolean
  isPreparingPhotos: boolean
}

/** Why this step can't be left yet; null when nothing is in the way. */
export function whatIsMissing({
  step,
  form,
  settings,
  hasFailed,
  hasPlace,
  isPreparingPhotos,
}: Progress): string | null {
  if (isPreparingPhotos) return t('photos.preparing')

  if (step === 'details') {
    const count = SHORTEST_DESCRIPTION - form.description.length
    return count > 0 ? t('proceed.moreDescription', { count }) : null
  }
  if (step !== 'confirm' && !settings) return t(hasFailed ? 'configError' : 'configLoading')
  if (step === 'type') {
    if (settings!.requestsPaused) return t('configUnavailable')
    return form.problemType ? null : t('proceed.selectType')
  }
  if (!hasPlace) return t('location.required')
  if (step === 'price') {
    const { minAmount, maxAmount } = settings!
    if (!form.amount || form.amount < minAmount)
      return t('proceed.minAmount', { amount: formatFigure(minAmount) })
    if (form.amount > maxAmount) return t('proceed.maxAmount', { amount: formatFigure(maxAmount) })
  }
  return null
}

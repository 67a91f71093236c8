import { formatFigure } from '@/ui/formatFigure'
import t from './createTexts'
import type { RequestConfig } from './requestConfig'
import type { SaidPlace } from './useGivenPlace'

export const REQUEST_FORM_STEPS = ['type', 'details', 'price', 'confirm'] as const
type Step = (typeof REQUEST_FORM_STEPS)[number]

export const SHORTEST_DESCRIPTION = 10
/** The service takes no longer one. An answer of the assistant with somebody's own words below it may well be. */
const LONGEST_DESCRIPTION = 500

export interface RequestForm {
  problemType: string
  description: string
  /** What a template or the assistant has written of it. */
  offered: string
  /** Roubles; null while the field is empty. */
  amount: number | null
  /** By the person: nothing recommended takes its place any more. */
  isAmountChosen: boolean
  place: SaidPlace
}

interface Progress {
  step: Step
  form: RequestForm
  settings: RequestConfig | null
  /** The settings could not be loaded. */
  hasFailed: boolean
  /** A place is known, or has been written down. */
  hasPlace: boolean
  isPreparingPhotos: boolean
}

/** A part of the form that isn't ready, and why the step can't be left before it is. */
interface Missing {
  part: 'photos' | 'problem' | 'description' | 'place' | 'amount'
  reason: string
}

const missing = (part: Missing['part'], reason: string): Missing => ({ part, reason })

/** The first thing that is in the way of leaving this step; null when nothing is. */
export function findMissingPart({
  step,
  form,
  settings,
  hasFailed,
  hasPlace,
  isPreparingPhotos,
}: Progress): Missing | null {
  if (isPreparingPhotos) return missing('photos', t('photos.preparing'))

  if (step === 'details') {
    const count = SHORTEST_DESCRIPTION - form.description.length
    if (count > 0) return missing('description', t('proceed.moreDescription', { count }))
    const surplus = form.description.length - LONGEST_DESCRIPTION
    return surplus > 0 ? missing('description', t('proceed.lessDescription', { count: surplus })) : null
  }
  if (step !== 'confirm' && !settings)
    return missing('problem', t(hasFailed ? 'configError' : 'configLoading'))
  if (step === 'type') {
    if (settings!.requestsPaused) return missing('problem', t('configUnavailable'))
    return form.problemType ? null : missing('problem', t('proceed.selectType'))
  }
  if (!hasPlace) return missing('place', t('location.required'))
  if (step === 'price') {
    const { minAmount, maxAmount } = settings!
    if (!form.amount || form.amount < minAmount)
      return missing('amount', t('proceed.minAmount', { amount: formatFigure(minAmount) }))
    if (form.amount > maxAmount)
      return missing('amount', t('proceed.maxAmount', { amount: formatFigure(maxAmount) }))
  }
  return null
}

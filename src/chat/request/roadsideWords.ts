import { translate } from '@/lib/texts'
import helpingTexts from '@/requests/helping/helpingTexts'
import { ESTIMATE_HOLDS_S } from '@/requests/helpRequest'
import { getAgreedAmount } from '@/requests/requestPricing'
import requestTexts from '@/requests/requestTexts'
import { formatFigure } from '@/ui/formatFigure'
import type { Tone } from '@/ui/tone'
import type { RoadsideEta, RoadsideHelperLocation, RoadsideRequestContext } from './roadsideContext'
import type { RoadsideRequest } from './roadsideRequest'
import t from './roadsideTexts'

/* How the chat of a help request tells of it. */

export const etaText = ({ kind, minutes }: RoadsideEta): string =>
  kind === 'minutes' ? t('eta.minutes', { minutes: minutes! }) : t(`eta.${kind}`)

function ageText(seconds: number): string {
  if (seconds < 5) return t('location.ageNow')
  if (seconds < 60) return t('location.ageSeconds', { seconds })
  return t('location.ageMinutes', { minutes: Math.floor(seconds / 60) })
}

export const locationFreshnessText = ({ state, ageSeconds }: RoadsideHelperLocation): string =>
  t(`location.${state}`) + (ageSeconds === null ? '' : ` · ${ageText(ageSeconds)}`)

/** Near the place each hundred metres counts. */
export function formatKilometreFigure(km: number): string {
  const digits = km < 10 ? 1 : 0
  return formatFigure(km, { minimumFractionDigits: digits, maximumFractionDigits: digits })
}

const tones: Record<string, Tone> = {
  open: 'warning',
  waiting: 'warning',
  active: 'brand',
  complete: 'success',
}

interface Board {
  tone: Tone
  /** Nobody has to do anything now. */
  soft: boolean
  /** What has just happened, before all else. */
  notice?: string
  minutes?: number
  price?: number
  /** Beside the price, or alone. */
  word?: string
}

/** What is to be read first: that the work is done, how long the helper still needs, or what the help costs. */
export function describeRequestBoard(
  { status, role, enRoute, eta, location }: RoadsideRequestContext,
  request: RoadsideRequest | null,
): Board {
  const tone = tones[status.tone] ?? 'none'
  const state = translate(status.labelKey)
  if (!status.tracking) return { tone, soft: true, word: state }

  const amount = getAgreedAmount(request)
  const price = amount || undefined
  if (role === 'owner' && request?.helper_marked_done) {
    return { tone: 'success', soft: false, notice: t('helperMarkedDone'), price }
  }
  if (role === 'helper' && request?.helper_marked_done) {
    return { tone: 'success', soft: true, notice: helpingTexts('doneWaiting'), price }
  }
  // Helpers who have said that they are there know it better than any estimate.
  if (request?.notified_helper_arrived) return { tone, soft: false, word: requestTexts('onTheSpot') }
  if (enRoute && Number(location.ageSeconds) > ESTIMATE_HOLDS_S)
    return { tone, soft: false, word: requestTexts('onTheWay') }
  if (eta.nearby) return { tone, soft: false, word: t('eta.nearby') }
  if (eta.minutes) return { tone, soft: false, minutes: eta.minutes }
  return { tone, soft: false, price, word: state }
}

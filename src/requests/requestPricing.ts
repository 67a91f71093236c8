import type { HelpRequest, HelpResponse, RawAmount } from './helpRequest'

type Price = Pick<HelpRequest, 'amount'> & Partial<Pick<HelpRequest, 'agreed_amount'>>
type Offer = Pick<HelpResponse, 'proposed_amount'>

/** Roubles in whole kopecks, so that 100 and "100.00" are one amount; null for anything else. */
export function normalizeAmount(value: RawAmount | null | undefined): number | null {
  if (value === null || value === undefined || value === '') return null
  const kopecks = Number(value) * 100
  const whole = Math.round(kopecks)
  return Math.abs(kopecks - whole) <= 1e-7 ? whole / 100 : null
}

/**
 * A sum as people type it: "2 500", "2,500 ₽", "950р.", "950 rub" or "950,50". Three digits after a comma or a point are
 * no kopecks, but the end of thousands.
 */
export const readTypedAmount = (text: string): number | null =>
  normalizeAmount(text.replace(/[\s₽]|(р\.?|(руб|ro?ub)\S*)\s*$|[.,](?=\d{3}(?!\d))/gi, '').replace(',', '.'))

const getOriginalAmount = (request?: Price | null) => normalizeAmount(request?.amount)

/** What the two have agreed on, else what the requester has offered. */
export const getAgreedAmount = (request?: Price | null): number | null =>
  normalizeAmount(request?.agreed_amount) ?? getOriginalAmount(request)

const differ = (one: number | null, other: number | null) => one !== null && other !== null && one !== other

export const hasAgreedAmountChanged = (request?: Price | null): boolean =>
  differ(getOriginalAmount(request), getAgreedAmount(request))

export const getProposedAmount = (response?: Offer | null): number | null =>
  normalizeAmount(response?.proposed_amount)

/** What a helper gets: never what the requester has agreed on with somebody else. */
export const getResponsePrice = (
  response: Offer & Pick<HelpResponse, 'status'>,
  request: Price,
): number | null =>
  getProposedAmount(response) ??
  (response.status === 'accepted' ? getAgreedAmount(request) : getOriginalAmount(request))

/** The helper wants another amount than the requester has offered. */
export const hasCounterOffer = (response?: Offer | null, request?: Price | null): boolean =>
  differ(getProposedAmount(response), getOriginalAmount(request))

/** Tells the service which amount the requester has seen, so that it fixes no other. */
export function buildAcceptResponseBody(response?: Offer | null): { expected_agreed_amount?: number } {
  const proposed = getProposedAmount(response)
  return proposed === null ? {} : { expected_agreed_amount: proposed }
}

export function isAmountInRange(
  value: RawAmount | null | undefined,
  { minAmount = 100, maxAmount = 100_000 }: { minAmount?: RawAmount; maxAmount?: RawAmount } = {},
): boolean {
  const [amount, least, most] = [value, minAmount, maxAmount].map(normalizeAmount)
  return amount != null && least != null && most != null && least <= amount && amount <= most
}

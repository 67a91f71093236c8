import { emptyStepUp, missingInStepUp, trueKeys, type StepUpCredentials } from '../stepUp'

/** It covers all the others, and stands alone. */
const FULL_ACCESS = 'superadmin:full'

/** The scopes after one of them was ticked or cleared, in the order in which they are offered. */
export function scopesAfterToggle(
  chosen: readonly string[],
  scope: string,
  isTicked: boolean,
  offered: readonly string[],
): string[] {
  const goTogether = (other: string) => !isTicked || ![scope, other].includes(FULL_ACCESS)
  const others = chosen.filter(other => other !== scope && goTogether(other))
  return offered.filter(other => others.includes(other) || (isTicked && other === scope))
}

/** Drops all other scopes beside full access, which covers them. */
export const simplifyScopes = (scopes: readonly string[]) =>
  scopes.includes(FULL_ACCESS) ? [FULL_ACCESS] : [...scopes]

/** The addresses in a text, however people part them, each once. */
export const readAddresses = (text: string): string[] => [...new Set(text.split(/[\s,;]+/).filter(Boolean))]

/** An access that is being written. */
export interface TokenDraft extends StepUpCredentials {
  name: string
  /** Empty where a token keeps its term. */
  days: number | ''
  addresses: string
  scopes: string[]
  /** Its critical rights are wanted. */
  isConfirmed: boolean
}

export const createTokenDraft = (scopes: readonly string[], days: number | ''): TokenDraft => ({
  name: '',
  days,
  addresses: '',
  scopes: [...scopes],
  isConfirmed: false,
  ...emptyStepUp(),
})

/** What a draft still lacks, by the names of its texts. */
export function missingInDraft(
  draft: TokenDraft,
  { mostDays, needsStepUp, mayKeepTerm }: { mostDays: number; needsStepUp: boolean; mayKeepTerm: boolean },
) {
  const { name, scopes, days, isConfirmed } = draft
  const isTermFit = days === '' ? mayKeepTerm : Number.isInteger(days) && days >= 1 && days <= mostDays
  const own = trueKeys({
    'create.needName': name.trim().length < 3,
    'create.needScopes': !scopes.length,
    'create.needDays': !isTermFit,
    'create.needAck': needsStepUp && !isConfirmed,
  })
  return needsStepUp ? [...own, ...missingInStepUp(draft)] : own
}
export type MissingTokenField = ReturnType<typeof missingInDraft>[number]

import { emptyStepUp, missingStepUp, type StepUp } from '../stepUp'

/** It covers all the others, and stands alone. */
export const FULL_ACCESS = 'superadmin:full'

/** The scopes after one of them was ticked or cleared, in the order in which they are offered. */
export function chooseScope(
  chosen: readonly string[],
  scope: string,
  isTicked: boolean,
  offered: readonly string[],
): string[] {
  const goTogether = (other: string) => !isTicked || ![scope, other].includes(FULL_ACCESS)
  const others = chosen.filter(other => other !== scope && goTogether(other))
  return offered.filter(other => others.includes(other) || (isTicked && other === scope))
}

/** The scopes of a profile, as they may be given. */
export const scopesOfProfile = (scopes: readonly string[]) =>
  scopes.includes(FULL_ACCESS) ? [FULL_ACCESS] : [...scopes]

/** The addresses in a text, however people part them, each once. */
export const readAddresses = (text: string): string[] => [...new Set(text.split(/[\s,;]+/).filter(Boolean))]

/** An access that is being written. */
export interface TokenDraft extends StepUp {
  name: string
  /** Empty where a token keeps its term. */
  days: number | ''
  addresses: string
  scopes: string[]
  /** Its critical rights are wanted. */
  isConfirmed: boolean
}

export const newDraft = (scopes: readonly string[], days: number | ''): TokenDraft => ({
  name: '',
  days,
  addresses: '',
  scopes: scopesOfProfile(scopes),
  isConfirmed: false,
  ...emptyStepUp(),
})

/** What a draft still lacks, by the names of its texts. */
export function missingInDraft(
  draft: TokenDraft,
  { mostDays, needsStepUp, mayKeepTerm }: { mostDays: number; needsStepUp: boolean; mayKeepTerm: boolean },
) {
  const { days } = draft
  const isTermFit = days === '' ? mayKeepTerm : Number.isInteger(days) && days >= 1 && days <= mostDays
  return [
    ...(draft.name.trim().length < 3 ? (['create.needName'] as const) : []),
    ...(draft.scopes.length ? [] : (['create.needScopes'] as const)),
    ...(isTermFit ? [] : (['create.needDays'] as const)),
    ...(needsStepUp && !draft.isConfirmed ? (['create.needAck'] as const) : []),
    ...(needsStepUp ? missingStepUp(draft) : []),
  ]
}
export type Missing = ReturnType<typeof missingInDraft>[number]

import { interfaceLocale } from '@/lib/texts'
import { PROBLEM_TYPES, type ProblemType } from '../helpRequest'
import { getProblemTypeName } from '../requestWords'

/** Operators name the kinds of trouble in Russian; in English the known ones have names of their own. */
export const nameProblem = ({ value, label }: { value: string; label: string }): string =>
  interfaceLocale.value === 'en' && PROBLEM_TYPES.includes(value as ProblemType)
    ? getProblemTypeName(value)
    : label

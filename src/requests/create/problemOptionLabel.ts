import { interfaceLocale } from '@/lib/texts'
import { getProblemTypeName, isProblemType } from '@/shell/problemNames'

/** Operators name the kinds of trouble in Russian; in English the known ones have names of their own. */
export const problemOptionLabel = ({ value, label }: { value: string; label: string }): string =>
  interfaceLocale.value === 'en' && isProblemType(value) ? getProblemTypeName(value) : label

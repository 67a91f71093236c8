import { interfaceLocale } from '@/lib/texts'

/** A number as people write it in the interface language (1 200 or 2,7); a text stays as it is. */
export function formatFigure(value: number | string, options?: Intl.NumberFormatOptions): string {
  return typeof value === 'number' ? value.toLocaleString(interfaceLocale.value, options) : value
}

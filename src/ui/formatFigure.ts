import { interfaceLocale } from '@/lib/texts'

/** A number as people write it in the interface language (1 200 or 2,7); a text stays as it is. */
export function formatFigure(value: number | string, options?: Intl.NumberFormatOptions): string {
  return typeof value === 'number' ? value.toLocaleString(interfaceLocale.value, options) : value
}

/** An amount of money has two digits after the comma, or none (1 200 or 520,50). */
export const formatMoneyFigure = (value: number | string): string =>
  formatFigure(value, Number.isInteger(value) ? undefined : kopecks)
const kopecks = { minimumFractionDigits: 2, maximumFractionDigits: 2 }
export const formatRoubles = (amount: number) => `${formatMoneyFigure(amount)}\u00a0₽`

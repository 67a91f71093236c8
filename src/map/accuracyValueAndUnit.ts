import helperTexts from './helpers/helperTexts'

/** How far a position may be off, as a figure with its unit; null when nobody knows it. */
export function accuracyValueAndUnit(meters: number | null | undefined) {
  if (!(meters! > 0 && meters! < Infinity)) return null
  return meters! < 1000
    ? { value: Math.round(meters!), unit: helperTexts('metersUnit') }
    : { value: Math.round(meters! / 1000), unit: helperTexts('kilometersUnit') }
}

/**
 * Translates a trouble code into a title, the system it belongs to and a severity. The texts sit
 * in a table of compact tuples keyed by upper-case code, and the lookup turns one into a frozen
 * record in the wanted language. Unknown or absent codes give null, so callers must handle a code
 * without an explanation.
 */
export interface DtcReference {
  code: string
  title: string
  system: 'fuel' | 'cooling' | 'ignition' | 'emissions' | 'electrical' | 'brakes'
  severity: 'low' | 'medium' | 'high'
  source: string
}

/**
 * Position alone tells the two texts apart: swapping Russian and English would still compile.
 */
type Row = readonly [
  system: DtcReference['system'],
  severity: DtcReference['severity'],
  ru: string,
  en: string,
]

/** What trouble codes mean, in our own words. */
export const DTC_REFERENCE: Readonly<Record<string, Row>> = {
  P0171: ['fuel', 'medium', 'Слишком бедная смесь, банк 1', 'System too lean, bank 1'],
  P0172: ['fuel', 'medium', 'Слишком богатая смесь, банк 1', 'System too rich, bank 1'],
  P0128: [
    'cooling',
    'low',
    'Двигатель слишком медленно прогревается (термостат)',
    'Coolant below thermostat temperature',
  ],
  P0300: [
    'ignition',
    'high',
    'Пропуски воспламенения в нескольких цилиндрах',
    'Random/multiple cylinder misfire',
  ],
  P0301: ['ignition', 'high', 'Пропуски воспламенения в цилиндре 1', 'Cylinder 1 misfire detected'],
  P0302: ['ignition', 'high', 'Пропуски воспламенения в цилиндре 2', 'Cylinder 2 misfire detected'],
  P0420: [
    'emissions',
    'medium',
    'Низкая эффективность катализатора, банк 1',
    'Catalyst efficiency below threshold, bank 1',
  ],
  P0562: ['electrical', 'medium', 'Низкое напряжение бортовой сети', 'System voltage low'],
  C0035: [
    'brakes',
    'medium',
    'Датчик скорости переднего левого колеса',
    'Front left wheel speed sensor circuit',
  ],
}

/** What a trouble code means; null when we don't know it. */
export function lookupDtcReference(given?: string | null, locale = 'ru'): DtcReference | null {
  // The keys are upper-case, so p0171 is found as P0171, and the result carries the upper-case
  // form.
  const code = (given ?? '').toUpperCase()
  // Asks for own keys, since a plain index would also find what each object inherits.
  if (!Object.hasOwn(DTC_REFERENCE, code)) return null
  const [system, severity, ru, en] = DTC_REFERENCE[code]!
  return Object.freeze({
    code,
    title: locale === 'en' ? en : ru,
    system,
    severity,
    source: 'generic-obd2:kivrel-wording',
  })
}

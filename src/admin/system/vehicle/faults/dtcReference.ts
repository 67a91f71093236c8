export interface DtcReference {
  code: string
  title: string
  system: 'fuel' | 'cooling' | 'ignition' | 'emissions' | 'electrical' | 'brakes'
  severity: 'low' | 'medium' | 'high'
  source: string
}

/** What a trouble code means. */
export function lookupDtcReference(_code: string, _locale = 'ru'): DtcReference | null {
  return null
}

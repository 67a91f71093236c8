import { formatDate } from '@/lib/formatDate'
import { translate } from '@/lib/texts'
import { formatFigure } from '@/ui/formatFigure'
import t from './diagTexts'
import type { DtcStatus, VehicleIdentity } from './diagnosticGateway'

/* What a car tells, in words. Another car may have units and signals that have no name here yet: their key stands in. */

export const ecuName = (id: string) => translate(`diag.ecu.${id}`)
export const signalName = (id: string) => translate(`diag.signal.${id}`)
export const provenanceName = (provenance: string) => translate(`diag.provenance.${provenance}`)
export const dtcStatusName = (status: DtcStatus) => t(`dtcStatus.${status}`)

/** A measured value, such as "14,1 V". */
export const withUnit = (value: number, unit?: string | null) =>
  unit ? `${formatFigure(value)}\u00a0${unit}` : formatFigure(value)

/** A moment on the device's clock, such as "24.12.2026, 21:05". */
export function diagTime(time: unknown): string {
  if (typeof time !== 'number' || isNaN(new Date(time).getTime())) return t('unknown')
  return formatDate(time, {
    day: '2-digit',
    month: '2-digit',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  })
}

export const carName = (car: VehicleIdentity | null) =>
  [car?.make, car?.model, car?.year, car?.engine].filter(Boolean).join(' ') || t('unknown')

/** Enough to recognise one's own car by. The whole number is for nobody who looks over the shoulder. */
export function maskedVin(vin = ''): string {
  const number = vin.trim().toUpperCase()
  if (!/^[A-HJ-NPR-Z\d]{17}$/.test(number)) return t('unknown')
  return `${number.slice(0, 3)}${'•'.repeat(10)}${number.slice(-4)}`
}

import { translate } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { formatFigure } from '@/ui/formatFigure'
import type { Tone } from '@/ui/tone'
import t from './controlTexts'
import type { ActionResult } from './createActionSteps'

/* What can be done to a car, in words. */

export const capabilityName = (id: string) => translate(`diag.cap.${id}`)
export const reasonText = (reason: string) => translate(`diag.reason.${reason}`)

/** Why a step was refused. */
function refusalText(error: unknown): string {
  const { code, reason } = asRecord(error)
  if (code === 'policy_denied') return reasonText(String(reason))
  const key = `diag.error.${String(code)}`
  const text = translate(key)
  return text === key ? t('error.unknown') : text
}

/** How an action has ended, and what the car has confirmed of it. */
export function resultNotice({ execution, error, isStopped }: ActionResult): { tone: Tone; text: string } {
  if (!execution) return { tone: 'danger', text: refusalText(error) }
  const { state, verified } = execution
  if (state !== 'succeeded')
    return { tone: 'danger', text: t(isStopped ? 'control.stopped' : 'control.notConfirmed') }
  if (verified) return { tone: 'success', text: t('control.doneVerified') }
  return verified === null
    ? { tone: 'success', text: t('control.doneUnverified') }
    : { tone: 'warning', text: t('control.doneUnconfirmed') }
}

function valueText(value: unknown) {
  if (typeof value === 'boolean') return t(value ? 'yes' : 'no')
  return typeof value === 'number' ? formatFigure(value) : String(value)
}

/** Values of the car, such as "открыто окон: 2". */
export const valuesText = (values: Readonly<Record<string, unknown>>) =>
  Object.entries(values)
    .map(([name, value]) => translate(`diag.value.${name}`, { value: valueText(value) }))
    .join(', ')

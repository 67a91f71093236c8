import type { LiveSignal, LiveSnapshot } from '../diagnosticGateway'
import { formatFigure } from '@/ui/formatFigure'

interface SignalSummary extends LiveSignal {
  /** All that is in sight, the oldest first. */
  values: number[]
  shown: string
  /** The lowest and the highest of them, such as "760–820". */
  range: string
}

/** The newest value of each signal, and how it has moved. */
export function summarizeSignals(snapshots: readonly LiveSnapshot[]): SignalSummary[] {
  const latest = snapshots.at(-1)?.signals ?? []
  return latest.map(signal => {
    const values = snapshots.flatMap(({ signals }) =>
      signals.filter(({ id }) => id === signal.id).map(({ value }) => value),
    )
    // As many decimals as any of them has: a value that is written shorter for a second would make the others jump.
    const decimals = Math.max(0, ...values.map(value => String(value).split('.')[1]?.length ?? 0))
    const written = (value: number) => formatFigure(value, { minimumFractionDigits: decimals })
    const range = `${written(Math.min(...values))}–${written(Math.max(...values))}`
    return { ...signal, values, shown: written(signal.value), range }
  })
}

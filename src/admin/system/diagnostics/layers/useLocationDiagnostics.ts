import { shallowRef } from 'vue'
import { withDeadline } from '@/lib/withDeadline'
import type { LocationDiagnosticsReport } from '@/location/locationDiagnosis'
import { smartGeolocation } from '@/location/smartGeolocation'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { isLocated } from './geoFacts'
import t from './geoTexts'

/** Some people never answer whether the browser may tell where it is. */
const PATIENCE_MS = 60_000

/** Tries out how the device in the operator's hand is positioned. */
export function useLocationDiagnostics() {
  const toast = useToast()
  const report = shallowRef<LocationDiagnosticsReport>()

  function tell({ summary }: LocationDiagnosticsReport, found: boolean) {
    const { workingLayers: working, totalLayers: total, anomalies } = summary
    if (!found) return toast.answer('error', t('toast.fewWorking', { working, total }))
    return toast.answer(anomalies.length ? 'warning' : 'info', t('toast.someWorking', { working, total }))
  }

  const check = useSending(
    async ({ signal }) => {
      const begun = toast.answer('info', t('toast.start'))
      try {
        const found = await withDeadline(PATIENCE_MS, smartGeolocation.runDiagnostics, undefined, signal)
        report.value = found
        tell(found, isLocated(found))
      } finally {
        toast.removeToast(begun!)
      }
    },
    () => t('failed'),
    (_, words) => {
      toast.answer('error', words)
      return words
    },
  )
  return { report, ...check }
}

import { computed, readonly, ref, shallowReadonly, shallowRef } from 'vue'
import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { useLatest } from '@/lib/useLatest'
import { useScreenOnWhile } from '@/phone/useScreenOn'
import type { DiagnosticGateway, LiveSnapshot } from '../diagnosticGateway'

const EVERY_MS = 1000
/** How many readings are in sight: the last minute. */
const IN_SIGHT = 60

interface Recording {
  startedAt: number
  samples: LiveSnapshot[]
}

/** What the car measures, read once a second for as long as somebody looks, and recorded if they like. */
export function useLiveData(gateway: DiagnosticGateway, save: (recording: Recording) => void) {
  const reading = useLatest()
  const isOn = ref(false)
  const snapshots = shallowRef<LiveSnapshot[]>([])
  const recording = shallowRef<Recording | null>(null)
  useScreenOnWhile(isOn) // beside an open bonnet nobody touches the phone

  async function start() {
    const run = reading.start()
    isOn.value = true
    while (run.current) {
      const snapshot = await gateway.readLive().catch(() => null) // one that fails leaves a gap
      if (snapshot && run.current) keep(snapshot)
      await pause(EVERY_MS, run.signal)
    }
  }

  function keep(snapshot: LiveSnapshot) {
    snapshots.value = [...snapshots.value, snapshot].slice(-IN_SIGHT)
    const { value } = recording
    if (value) recording.value = { ...value, samples: [...value.samples, snapshot] }
  }

  function stop() {
    reading.end()
    isOn.value = false
  }

  function record() {
    recording.value = { startedAt: Date.now(), samples: [] }
  }

  function saveSoFar() {
    if (recording.value) save(recording.value)
  }
  /** The page may not come back: nobody says so when a phone closes it later. */
  listen(window, 'pagehide', saveSoFar)
  listen(document, 'visibilitychange', () => document.hidden && saveSoFar())

  function endRecording() {
    saveSoFar()
    recording.value = null
  }

  return {
    snapshots: shallowReadonly(snapshots),
    /** The signal that is shown large. */
    chosenId: ref('rpm'),
    latest: computed(() => snapshots.value.at(-1) ?? null),
    isOn: readonly(isOn),
    /** How many readings have been recorded; null while nothing is. */
    recorded: computed(() => recording.value && recording.value.samples.length),
    toggle: () => (isOn.value ? stop() : void start()),
    toggleRecording: () => (recording.value ? endRecording() : record()),
    /** Nobody looks any more. */
    leave() {
      endRecording()
      stop()
    },
  }
}
export type LiveData = ReturnType<typeof useLiveData>

import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { logger } from '@/server/logger'
import { protectDraft } from '@/shell/recovery/typing'
import { pausePlayingMedia } from '../media/takeSound'
import { createLoudnessMeter } from './createLoudnessMeter'
import { closeStream, openMicrophone, recordStream, type FinishedRecording } from './recording'

interface VoiceRecorderOptions {
  onSend: (recording: FinishedRecording) => void
  /** There is no microphone, it may not be used, or nothing could be recorded. */
  onError: (error: unknown) => void
}

type Take = ReturnType<typeof recordStream>

/** As many as the widest field has room for. */
const BARS = 180
const BAR_MS = 100

/** Records one voice message after the other. Leaving the screen cancels the one that runs. */
export function useVoiceRecorder({ onSend, onError }: VoiceRecorderOptions) {
  const recorderState = ref<'IDLE' | 'STARTING' | 'RECORDING'>('IDLE')
  const recordingDuration = ref(0)
  /** How loud it has been lately, in percent, the newest last. */
  const waveformBars = shallowRef<number[]>([])
  const starting = useLatest()
  let take: Take | null = null

  /** Whether the microphone may be used. By then the person may have given up. */
  async function start() {
    if (recorderState.value !== 'IDLE') return false
    const run = starting.start()
    recorderState.value = 'STARTING'
    pausePlayingMedia()
    let microphone: MediaStream | undefined
    try {
      microphone = await openMicrophone()
      if (run.current) void follow((take = recordStream(microphone)), microphone)
      else closeStream(microphone)
      return true
    } catch (error) {
      if (microphone) closeStream(microphone)
      if (!run.current) return false
      recorderState.value = 'IDLE'
      explain(error)
      return false
    }
  }

  function explain(error: unknown) {
    logger.warn('[Voice] recording failed:', error)
    onError(error)
    return null
  }

  async function follow(own: Take, microphone: MediaStream) {
    const loudness = createLoudnessMeter(microphone)
    recordingDuration.value = 0
    waveformBars.value = Array<number>(BARS).fill(0)
    recorderState.value = 'RECORDING'
    const counting = setInterval(() => {
      recordingDuration.value = own.seconds()
      waveformBars.value = [...waveformBars.value.slice(1), loudness.read()]
    }, BAR_MS)

    const recording = await own.finished.catch(explain)
    clearInterval(counting)
    loudness.end()
    // The microphone may have gone away by itself.
    if (take === own) forget()
    if (recording) onSend(recording)
  }

  function forget() {
    take = null
    recorderState.value = 'IDLE'
  }
  function stop() {
    take?.stop()
    forget()
  }
  function cancel() {
    starting.end()
    take?.cancel()
    forget()
  }
  onScopeDispose(cancel)
  protectDraft(() => recorderState.value !== 'IDLE')

  return {
    recorderState,
    isRecording: computed(() => recorderState.value === 'RECORDING'),
    recordingDuration,
    waveformBars,
    start,
    stop,
    cancel,
  }
}

export type VoiceRecorder = ReturnType<typeof useVoiceRecorder>

import { getCurrentScope, onScopeDispose, ref } from 'vue'
import { listen } from '@/lib/listen'
import { swallowClick } from '@/lib/swallowClick'
import { haptics } from '@/phone/haptics'
import type { VoiceRecorder } from './useVoiceRecorder'

const HOLD_MS = 400
/** So far to the left the finger cancels the recording. */
const CANCEL_PX = 80
const MOST_SLIDE_PX = CANCEL_PX + 20

const hasTouch = () => navigator.maxTouchPoints > 0

/**
 * Records for as long as the microphone button or the space bar is held, or from one click to the next. `explain` says
 * that it must be held, to whoever has let go too early.
 */
export function useVoiceHold(recorder: VoiceRecorder, explain: () => void) {
  const scope = getCurrentScope()
  const isHoldingVoiceBtn = ref(false)
  const voiceSlideOffset = ref(0)
  const voiceCancelled = ref(false)
  /** A finger can slide to the left, the space bar can't. */
  const canSlide = ref(false)
  let waiting: number | undefined
  let startX = 0

  function hold(delay: number, begun?: () => void) {
    if (isHoldingVoiceBtn.value || recorder.recorderState.value !== 'IDLE') return
    canSlide.value = Boolean(begun)
    isHoldingVoiceBtn.value = true
    waiting = window.setTimeout(async () => {
      begun?.()
      swallowClick()
      void haptics.vibrate(50)
      const isAllowed = await recorder.start()
      // The finger had to leave the button to allow it.
      if (isAllowed && !isHoldingVoiceBtn.value && scope?.active) explain()
    }, delay)
  }

  function letGo() {
    clearTimeout(waiting)
    isHoldingVoiceBtn.value = false
    voiceSlideOffset.value = 0
    voiceCancelled.value = false
  }

  function endVoiceHold() {
    if (!isHoldingVoiceBtn.value) return
    const { value: isRecording } = recorder.isRecording
    // Less than a second on the space bar: somebody types, and hasn't pressed the field before.
    const isSlip = isRecording && !canSlide.value && !recorder.recordingDuration.value
    if (isSlip) explain()
    if (isRecording && !isSlip && !voiceCancelled.value) recorder.stop()
    else recorder.cancel()
    letGo()
  }

  function cancelVoiceHold() {
    if (!isHoldingVoiceBtn.value) return
    recorder.cancel()
    letGo()
  }

  function slide({ clientX }: PointerEvent) {
    if (!isHoldingVoiceBtn.value || !recorder.isRecording.value) return
    const offset = startX - clientX
    voiceSlideOffset.value = Math.min(Math.max(offset, 0), MOST_SLIDE_PX)
    // Halfway back is still a way out; only the starting point takes it back.
    if (offset <= 0) voiceCancelled.value = false
    else if (offset >= CANCEL_PX && !voiceCancelled.value) {
      voiceCancelled.value = true
      void haptics.vibrate(30)
    }
  }

  /** The second click of a double click on "send" hits the microphone that has taken its place. */
  async function toggleRecord({ detail, currentTarget }: MouseEvent) {
    if (detail > 1) return
    if (recorder.isRecording.value) recorder.stop()
    else if (recorder.recorderState.value === 'STARTING') recorder.cancel()
    // Fingers hold. Keys and screen readers can't: they click without a press.
    else if (!hasTouch() || detail === 0) {
      await recorder.start()
      // Away from the field, which is covered now.
      if (recorder.isRecording.value) (currentTarget as HTMLElement).focus()
    } else explain()
  }

  const button = {
    pointerdown(event: PointerEvent) {
      if (event.button !== 0) return
      const { pointerId, clientX } = event
      const element = event.currentTarget as HTMLElement
      startX = clientX
      // From then on the button hears of the pointer wherever it is.
      hold(HOLD_MS, () => element.setPointerCapture(pointerId))
    },
    pointermove: slide,
    pointerup: endVoiceHold,
    pointercancel: cancelVoiceHold,
    pointerleave: () => recorder.isRecording.value || cancelVoiceHold(),
    click: toggleRecord,
  }

  // Where something else has come up, such as the question for the microphone, nobody tells of the release.
  listen(window, 'blur', cancelVoiceHold)
  onScopeDispose(letGo)

  return {
    isHoldingVoiceBtn,
    voiceSlideOffset,
    voiceCancelled,
    canSlide,
    button,
    hold,
    endVoiceHold,
    cancelVoiceHold,
  }
}

export type VoiceHold = ReturnType<typeof useVoiceHold>

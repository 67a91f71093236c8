import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'
import { codedError } from '@/lib/codedError'
import { devicePlatform, isNativeShell } from '@/lib/nativeShell'
import { nativeTTS } from '@/phone/nativeTTS'
import type { AssistantDialogState } from '../presentation/useAssistantDialog'
import type { AssistantCapabilityStatus } from '../settings/assistantStatus'
import type { LiveVoice } from '../voice/useLiveVoice'
import { createAssistantSpeechQueue } from './createAssistantSpeechQueue'
import { prepareSpeechText } from './spokenText'
import { spokenLanguage } from './spokenLanguage'
import { useDictation } from './useDictation'
import { hasVoiceInput } from './voiceInput'

interface Surroundings {
  dialog: AssistantDialogState
  live: LiveVoice
  status: Readonly<Ref<AssistantCapabilityStatus | null>>
  turnAvailable: Readonly<Ref<boolean>>
}

/** Answers read aloud, and questions that are spoken. Only one of both goes on at a time, and neither during a live talk. */
export function useSpeech({ dialog, live, status, turnAvailable }: Surroundings) {
  const { isOpen, isCovered, answer, reviewingSaved, turnPending, review } = dialog
  const queue = createAssistantSpeechQueue(nativeTTS)
  const isInSight = computed(() => isOpen.value && !isCovered.value)
  const isAllowed = computed(() => Boolean(status.value?.authorized.voiceEnabled))

  const canDictate = computed(() => hasVoiceInput() && isAllowed.value && !live.isActive.value)
  const dictation = useDictation({
    dialog,
    isFree: computed(() => isInSight.value && canDictate.value && turnAvailable.value && !turnPending.value),
    async silence() {
      if (!(await queue.stop())) throw codedError('VOICE_PLAYBACK_STOP_FAILED')
    },
  })

  const chosenId = ref('')
  async function readAloud(id: string, text: string) {
    if (!isInSight.value || dictation.isDictating.value || live.isActive.value) return
    chosenId.value = id
    await queue.speak(prepareSpeechText(text), spokenLanguage())
  }
  /** Others speak by the same engine, such as the navigation. */
  const stopReading = async () => void (queue.isSpeaking.value && (await queue.stop()))
  watch([isInSight, reviewingSaved], stopReading)
  onScopeDispose(stopReading)

  /** Nobody wants to hear the same answer again because they have closed the dialog and opened it. */
  const alreadyRead = new Set<string>()
  watch(answer, shown => {
    const speaksByItself = isNativeShell() && devicePlatform() === 'android' && isAllowed.value
    if (!shown || !speaksByItself || !isOpen.value || reviewingSaved.value || review.isOffered.value) return
    const { reservationId, deliveryAttemptId, result } = shown.delivery
    const key = `${reservationId}:${deliveryAttemptId}`
    if (!result.text || alreadyRead.has(key)) return
    alreadyRead.add(key)
    void readAloud(reservationId, result.text)
  })

  return {
    canRead: nativeTTS.isPlaybackSupported(),
    isReading: queue.isSpeaking,
    /** The answer that is being read aloud. */
    readId: computed(() => (queue.isSpeaking.value ? chosenId.value : null)),
    readAloud,
    stopReading,
    canDictate,
    ...dictation,
  }
}

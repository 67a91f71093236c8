import { watch } from 'vue'
import { useToast } from '@/shell/toasts/useToast'
import { useChat } from '../conversation/chat'
import { createQueuedAttachment } from '../outbox/createQueuedAttachment'
import { usePushToTalk } from './usePushToTalk'
import { useVoiceHold } from './useVoiceHold'
import { useVoiceRecorder } from './useVoiceRecorder'
import t from './voiceTexts'

/** Records voice messages, by finger, mouse or keys, and sends them into the conversation. */
export function useVoiceMessages() {
  const { conversation, composer } = useChat()
  const recorder = useVoiceRecorder({
    onSend: ({ blob, duration }) =>
      composer.sendAtOnce(createQueuedAttachment('voice', blob, { name: 'voice.webm', duration })),
    onError: () => useToast().error(t('noMicrophone')),
  })
  const hold = useVoiceHold(recorder, () => useToast().info(t('holdToRecord')))
  usePushToTalk(conversation, hold)

  // What ended the recording goes away, and whoever has pressed it goes on in the field.
  watch(recorder.isRecording, isStill => {
    if (!isStill && document.activeElement?.closest('.composer')) composer.focus()
  })
  return { recorder, hold }
}

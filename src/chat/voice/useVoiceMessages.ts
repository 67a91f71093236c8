import { watch } from 'vue'
import { listen } from '@/lib/listen'
import { useToast } from '@/shell/toasts/useToast'
import { isPageCovered } from '@/ui/overlayBack'
import { useChat } from '../conversation/chat'
import type { Conversation } from '../conversation/conversation'
import { createQueuedAttachment } from '../outbox/createQueuedAttachment'
import { useVoiceHold, type VoiceHold } from './useVoiceHold'
import { useVoiceRecorder } from './useVoiceRecorder'
import t from './voiceTexts'

const HOLD_MS = 120

/** The space bar records while it is held, except where it writes or presses something. */
function usePushToTalk({ traits }: Conversation, { hold, endVoiceHold }: VoiceHold) {
  const isFree = (target: Element) =>
    !isPageCovered() && (target === document.body || target.id.startsWith(traits.rowId))

  listen(window, 'keydown', event => {
    if (event.code !== 'Space' || event.defaultPrevented || !isFree(event.target as Element)) return
    event.preventDefault()
    if (!event.repeat) hold(HOLD_MS)
  })
  listen(window, 'keyup', event => event.code === 'Space' && endVoiceHold())
}

/** Records voice messages, by finger, mouse or keys, and sends them into the conversation. */
export function useVoiceMessages() {
  const { conversation, composer } = useChat()
  const recorder = useVoiceRecorder({
    onSend: ({ blob, duration }) =>
      composer.sendAtOnce(createQueuedAttachment('voice', blob, { name: 'voice.webm', duration })),
    onError: () => useToast().error(t('noMicrophone')),
  })
  const hold = useVoiceHold(recorder, () => useToast().info(t('holdToRecord')))
  if (conversation.traits.recordsBySpace) usePushToTalk(conversation, hold)

  // What ended the recording goes away, and whoever has pressed it goes on in the field.
  watch(recorder.isRecording, isStill => {
    if (!isStill && document.activeElement?.closest('.recording, .voice-button')) composer.focus()
  })
  return { recorder, hold }
}

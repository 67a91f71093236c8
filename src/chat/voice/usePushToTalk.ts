import { listen } from '@/lib/listen'
import type { Conversation } from '../conversation/conversation'
import type { VoiceHold } from './useVoiceHold'

const HOLD_MS = 120

/** The space bar records while it is held, except where it writes or presses something. */
export function usePushToTalk({ traits }: Conversation, { hold, endVoiceHold, cancelVoiceHold }: VoiceHold) {
  const isFree = (target: Element) => target === document.body || target.id.startsWith(traits.rowId)
  let isActive = false

  listen(window, 'keydown', event => {
    if (event.code !== 'Space' || event.defaultPrevented || !isFree(event.target as Element)) return
    event.preventDefault()
    if (event.repeat) return
    isActive = true
    hold(HOLD_MS)
  })
  listen(window, 'keyup', event => {
    if (event.code !== 'Space' || !isActive) return
    event.preventDefault()
    isActive = false
    endVoiceHold()
  })
  // Without the focus the window doesn't learn that the key has been released.
  listen(window, 'blur', () => {
    if (isActive) cancelVoiceHold()
    isActive = false
  })
}

import { listen } from '@/lib/listen'
import { isPageCovered } from '@/ui/overlayBack'
import type { Conversation } from '../conversation/conversation'
import type { VoiceHold } from './useVoiceHold'

const HOLD_MS = 120

/** The space bar records while it is held, except where it writes or presses something. */
export function usePushToTalk({ traits }: Conversation, { hold, endVoiceHold }: VoiceHold) {
  const isFree = (target: Element) =>
    !isPageCovered() && (target === document.body || target.id.startsWith(traits.rowId))

  listen(window, 'keydown', event => {
    if (event.code !== 'Space' || event.defaultPrevented || !isFree(event.target as Element)) return
    event.preventDefault()
    if (!event.repeat) hold(HOLD_MS)
  })
  listen(window, 'keyup', event => event.code === 'Space' && endVoiceHold())
}

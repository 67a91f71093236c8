import { nextTick, watch, type Ref } from 'vue'
import type { AssistantSettings } from '../settings/useAssistantSettings'
import type { Talk } from './useTalk'

interface Wish {
  /** The address asks for it. */
  isWanted: Readonly<Ref<boolean>>
  status: AssistantSettings['status']
  turnAvailable: Readonly<Ref<boolean>>
  talk: Talk
}

/** Opens the dialog by itself, once, as soon as there is something to ask or to read. */
export function openWhenReady({ isWanted, status, turnAvailable, talk }: Wish) {
  const isReady = () =>
    isWanted.value &&
    status.value !== null &&
    !talk.restoring.value &&
    !talk.restoreError.value &&
    (turnAvailable.value || talk.saved.value.length > 0)
  watch(isReady, () => nextTick(talk.openAssistantDialog), { once: true })
}

import { nextTick, watch, type Ref } from 'vue'
import type { AssistantSettings } from '../settings/useAssistantSettings'
import type { Talk } from './useTalk'

interface Wish {
  /** The address asks for it. */
  isWanted: Readonly<Ref<boolean>>
  status: AssistantSettings['status']
  talk: Talk
}

/** Opens the dialog by itself, once, as soon as there is something to ask or to read. */
export function openWhenReady({ isWanted, status, talk }: Wish) {
  const isReady = () => isWanted.value && status.value !== null && talk.canOpen.value
  watch(isReady, () => nextTick(talk.openAssistantDialog), { once: true })
}

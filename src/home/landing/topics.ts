import IconChat from '~icons/ph/chat-circle-text'
import IconPhone from '~icons/ph/device-mobile'
import IconLock from '~icons/ph/lock-simple'
import IconPin from '~icons/ph/map-pin'

/** What visitors can read more about in a dialog. */
export const LANDING_STEPS = ['step.describe', 'step.responses', 'step.help'] as const
export const REASONS_TO_JOIN = ['why.fast', 'why.price', 'why.trust'] as const
export const LANDING_TILES = [
  { topic: 'why.anywhere', icon: IconPin },
  { topic: 'why.secure', icon: IconLock },
  { topic: 'why.chat', icon: IconChat },
  { topic: 'why.pwa', icon: IconPhone },
] as const

export type TopicKey =
  (typeof LANDING_STEPS | typeof REASONS_TO_JOIN)[number] | (typeof LANDING_TILES)[number]['topic']

import { computed, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { createLifetime, type Lifetime } from '@/lib/createLifetime'
import { withDeadline } from '@/lib/withDeadline'
import { isCancellationError } from '@/server/api/requestErrors'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { logger } from '@/server/logger'
import type { AssistantCapabilityStatus } from '../settings/assistantStatus'
import { createVoiceSessionError } from './createVoiceSessionError'
import type { LiveTalk } from './openLiveTalk'

interface Surroundings {
  ownerUserId: string
  status: Readonly<Ref<AssistantCapabilityStatus | null>>
  /** The dialog. Closing it ends the talk. */
  isOpen: Readonly<Ref<boolean>>
  /** Questions may be asked, and none is on its way. */
  isFree: Readonly<Ref<boolean>>
}

const PATIENCE_MS = 30_000

async function openTalk(begun: Lifetime) {
  // Made in the press itself: later some browsers would keep it silent.
  const context = new AudioContext({ sampleRate: 24_000 })
  begun.whenOver(() => void context.close())
  const [{ openLiveTalk }] = await begun.during(Promise.all([import('./openLiveTalk'), context.resume()]))
  return openLiveTalk(begun, context)
}

/** A talk aloud, as the dialog shows it. */
export function useLiveVoice({ ownerUserId, status, isOpen, isFree }: Surroundings) {
  const signedIn = useOwnerId()
  const lifetime = shallowRef<Lifetime | null>(null)
  /** From the moment when the microphone is on. */
  const talk = shallowRef<LiveTalk | null>(null)
  /** The last one has ended by itself. */
  const hasFailed = ref(false)

  /** What a talk is allowed by, or null. It ends as soon as this changes. */
  const permission = computed(() => {
    const { provider, authorized, voiceConsent, liveVoice, consent, revision } = status.value ?? {}
    const isAgreed = authorized?.voiceEnabled && voiceConsent?.current && liveVoice?.available
    const isOwn = signedIn.value?.toLowerCase() === ownerUserId
    if (!isOpen.value || !isFree.value || !isOwn || !isAgreed || provider !== 'openai') return null
    return [revision, consent?.requiredBindingRevision, voiceConsent.requiredRevision].join()
  })

  async function start() {
    if (!permission.value || lifetime.value) return
    const begun = createLifetime(failure => logger.error('Part of a talk aloud outlives it:', failure))
    lifetime.value = begun
    hasFailed.value = false
    begun.whenOver(() => {
      lifetime.value = talk.value = null
      const { reason } = begun.signal
      hasFailed.value = !isCancellationError(reason)
      if (hasFailed.value) logger.warn('The talk aloud has ended:', reason)
    })
    const withdraw = () => begun.end(createVoiceSessionError('ACCESS_CHANGED'))
    begun.run(() => watch(permission, withdraw, { flush: 'sync' }))
    try {
      const open = () => openTalk(begun)
      talk.value = await begun.during(
        withDeadline(PATIENCE_MS, open, () => createVoiceSessionError('START_TIMEOUT')),
      )
    } catch (reason) {
      // Browsers name some failures of their own like a talk that somebody has ended.
      begun.end(isCancellationError(reason) ? createVoiceSessionError('START_FAILED') : reason)
    }
  }

  function stop() {
    lifetime.value?.end()
    hasFailed.value = false
  }
  watch(isOpen, stop, { flush: 'sync' })
  onScopeDispose(stop)

  return {
    isAvailable: computed(() => permission.value !== null),
    /** From the press to the end. */
    isActive: computed(() => lifetime.value !== null),
    talk,
    hasFailed,
    start,
    stop,
  }
}
export type LiveVoice = ReturnType<typeof useLiveVoice>

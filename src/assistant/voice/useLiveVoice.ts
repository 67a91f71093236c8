import { computed, ref, type Ref } from 'vue'

export type LiveVoiceState = 'idle' | 'connecting' | 'configuring' | 'capturing' | 'active' | 'closed'

interface Surroundings {
  /** The dialog is open, and nothing else goes on in it. */
  isFree: Readonly<Ref<boolean>>
}

/** A talk aloud, as the dialog shows it. */
export function useLiveVoice(_surroundings: Surroundings) {
  const state = ref<LiveVoiceState>('idle')
  return {
    isAvailable: computed(() => false),
    state,
    isActive: computed(() => !['idle', 'closed'].includes(state.value)),
    /** The last one has failed. */
    hasFailed: ref(false),
    start() {},
    stop() {},
    interrupt() {},
  }
}
export type LiveVoice = ReturnType<typeof useLiveVoice>

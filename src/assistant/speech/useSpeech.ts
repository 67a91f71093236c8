import { computed, ref } from 'vue'

/** Answers read aloud, and questions that are spoken. Only one of both goes on at a time. */
export function useSpeech() {
  return {
    canRead: false,
    isReading: ref(false),
    readAloud(_text: string) {},
    async stopReading() {},

    canDictate: computed(() => false),
    isDictating: ref(false),
    /** Begins, or ends with what was heard. */
    pressDictation() {},
    cancelDictation() {},
  }
}
export type Speech = ReturnType<typeof useSpeech>

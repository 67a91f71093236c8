import { computed, type Ref } from 'vue'
import type { AssistanceCase } from '../caseContracts'

interface Surroundings {
  /** The case on screen. Whatever changes its photos makes a new version of it. */
  shown: Readonly<Ref<AssistanceCase>>
  /** Shows a newer version of the same case; the photos stay as they are. */
  show: (newer: AssistanceCase) => void
}

/** The photos of the case on screen. They end with it. */
export function useCasePhotos(_: Surroundings) {
  return {
    /** A change is on its way or nobody knows what came of it, or the case has to be read anew: nothing else may change it. */
    isBlocking: computed(() => false),
    /** Whoever leaves now isn't told what becomes of a change. */
    isUnsettled: computed(() => false),
  }
}
export type CasePhotos = ReturnType<typeof useCasePhotos>

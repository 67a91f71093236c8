import { shallowRef } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { protectDraft } from '@/shell/recovery/typing'

interface Question {
  /** What the place is for, in words that go on from "press on the map". */
  purpose: string
  answer: (place: LatLon | null) => void
}

/** What the next press on the map answers. Until then it means nothing else. */
export const pendingPick = shallowRef<Question | null>(null)
// The form that needs the place is out of sight meanwhile, with all that stands in it.
protectDraft(() => pendingPick.value !== null)

export const cancelPick = () => pendingPick.value?.answer(null)

/** Lets the person point at a place on the map; null when they change their mind. A new question ends the one before. */
export function pickPlace(purpose: string) {
  cancelPick()
  return new Promise<LatLon | null>(resolve => {
    pendingPick.value = {
      purpose,
      answer(place) {
        pendingPick.value = null
        resolve(place)
      },
    }
  })
}

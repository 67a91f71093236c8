import { ref } from 'vue'
import { haptics } from '@/phone/haptics'

/** A finger that goes further up or down scrolls. */
const SLANT = 30
const BEGINS = 20
const REACHES = 100
const ANSWERS = 60

/** A message that is drawn to the right is answered. */
export function useSwipeToAnswer(answer: () => void) {
  /** How far it is drawn; null at rest. */
  const drawn = ref<number | null>(null)
  /** Unset for a finger that has something else to move. */
  let start: { x: number; y: number } | undefined

  function rest() {
    start = undefined
    drawn.value = null
  }

  return {
    drawn,
    begin({ touches: [touch] }: TouchEvent) {
      start = { x: touch!.clientX, y: touch!.clientY }
    },
    move({ touches: [touch] }: TouchEvent) {
      if (!start) return
      const way = touch!.clientX - start.x
      const isSlanting = Math.abs(touch!.clientY - start.y) > SLANT
      if (!isSlanting && way > BEGINS && way < REACHES) drawn.value = way
    },
    end({ changedTouches: [touch] }: TouchEvent) {
      const isFar = start && drawn.value !== null && touch!.clientX - start.x > ANSWERS
      rest()
      if (!isFar) return
      void haptics.vibrate(50)
      answer()
    },
    cancel: rest,
  }
}

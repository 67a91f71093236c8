import { readonly, ref } from 'vue'

/** A double click and a key held down press again sooner than anybody could have read what the button asks. */
const TO_READ_MS = 1000

/** For buttons that ask for a second press. */
export function useSecondPress() {
  const isArmed = ref(false)
  let last = -Infinity

  return {
    isArmed: readonly(isArmed),
    /** Whether this press is the one that confirms. */
    press(): boolean {
      const isMeant = performance.now() - last >= TO_READ_MS
      last = performance.now()
      if (!isMeant) return false
      isArmed.value = !isArmed.value
      return !isArmed.value
    },
    /** Some devices wait longer than that before a key that is held down presses again. */
    ignoreHeldKey: (event: KeyboardEvent) => event.repeat && event.preventDefault(),
    /** What the first press was about has changed. */
    disarm: () => void (isArmed.value = false),
  }
}

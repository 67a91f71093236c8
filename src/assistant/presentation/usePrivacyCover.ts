import type { Ref } from 'vue'
import { listen } from '@/lib/listen'

interface Covered {
  isOpen: Readonly<Ref<boolean>>
  isCovered: Ref<boolean>
  /** The page is out of sight, and the person may not come back. */
  leave: () => void
  /** Whether what was covered may be seen again. */
  comeBack: () => Promise<boolean>
}

/** Hides an open dialog at once when its page goes out of sight: somebody else may look at the device next. */
export function usePrivacyCover({ isOpen, isCovered, leave, comeBack }: Covered) {
  let isAway = false

  function cover() {
    if (!isOpen.value) return
    isCovered.value = true
    if (!isAway) leave()
  }
  async function uncover() {
    if (!isOpen.value || !isCovered.value) return
    if ((await comeBack()) && isOpen.value && !document.hidden) isCovered.value = false
  }
  listen(document, 'visibilitychange', () => (document.hidden ? cover() : uncover()))
  listen(window, 'pagehide', cover)

  /** Lets the person go to another screen of the phone for something that the dialog needs, such as a photo. */
  return async function whileAway<T>(work: () => Promise<T>): Promise<T> {
    isAway = true
    try {
      return await work()
    } finally {
      isAway = false
    }
  }
}

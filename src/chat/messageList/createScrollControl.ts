import { ref } from 'vue'
import type { View } from '../conversation/chat'

/** Lets others move the list, which alone knows how. */
export function createScrollControl(): View {
  let list: Parameters<View['attach']>[0] = null
  return {
    isAtEnd: ref(true),
    scrollToLatest: () => list?.scrollToLatest(),
    reveal: async id => list?.reveal(id),
    attach(shown) {
      list = shown
    },
  }
}
